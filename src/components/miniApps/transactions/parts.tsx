/*
 * Lays out the content of the sheets for a transaction request. Simulation is the common frame: a
 * title row with help, the findings and the caller's children go into one scroll view, and the
 * buttons go below it, outside the part that scrolls. Nothing here keeps state; texts and handlers
 * come in as props, and a press goes straight to its handler. Progress stands apart, with a
 * spinner, an optional line of text and no buttons.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { NestedScrollView } from '@/components/layout/NestedScrollView';
import { PromptScrollView } from '@/components/prompts/PromptScrollView';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { transactionSimulationHelpUrl } from '@/settings';
import { FrameTransacationFlagIcon } from '../olderFrames/icons';

export const Body = ({ children }: PropsWithChildren) => (
  <BottomSheetContentContainer style={styles.body}>{children}</BottomSheetContentContainer>
);

export const Title = ({ text }: { text: string }) => (
  <Text2 accessibilityRole="header" size="xl" weight="semibold">
    {text}
  </Text2>
);

/** Its children, and a link to a help page at the end of the row. */
export const WithHelp = ({ url, children }: PropsWithChildren<{ url: string }>) => {
  const { colors } = useTheme();
  // The press target is 44 by 44 around an icon of 16, aligned to the end so that the icon still
  // lines up with the edge of the row. A rejection from openAddress goes to trackError, as nobody
  // awaits the press handler.
  return (
    <View style={styles.withHelp}>
      {children}
      <Press
        accessibilityRole="link"
        accessibilityLabel="Learn more"
        onPress={() => openAddress(url).catch(trackError)}
        style={styles.help}
      >
        <Octicons name="info" size={16} color={colors.textMuted} />
      </Press>
    </View>
  );
};

type FindingsProps = { texts: string[]; fallback?: string; onReport?: () => void; maxHeight?: number };

/**
 * An empty list shows the fallback and no report row, even if onReport is given. Each row but the
 * first draws a line above itself, so three findings have two lines between them, and the report
 * row adds its own. Content higher than maxHeight scrolls inside the box, which is itself inside
 * the sheet's scroll view.
 */
export const Findings = ({ texts, fallback, onReport, maxHeight = 240 }: FindingsProps) => {
  const { colors, atoms } = useTheme();
  return (
    <NestedScrollView
      nestedScrollEnabled
      style={[styles.box, atoms.roundedLg, { maxHeight, backgroundColor: colors.bgFrameActionsUnderneath }]}
    >
      {texts.map((text, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two findings can read the same
        <View key={index} style={[styles.finding, index > 0 && atoms.borderT]}>
          <Text2>{text}</Text2>
        </View>
      ))}
      {!texts.length && <Text2 style={[styles.finding, styles.italic]}>{fallback}</Text2>}
      {texts.length > 0 && onReport && (
        <Press onPress={onReport} style={[styles.finding, styles.report, atoms.borderT]}>
          <FrameTransacationFlagIcon />
          <Text2 color="muted">Report</Text2>
        </Press>
      )}
    </NestedScrollView>
  );
};

/**
 * Simulation takes out the props named here and spreads the rest into Findings, so a new prop of
 * Findings reaches it without a change to Simulation.
 */
type SimulationProps = FindingsProps &
  PropsWithChildren<{ title: string; kind?: string; choices: ChoicesProps }>;

/** What the preview, the warning and the error view have in common. The buttons stay in reach on a small phone. */
export const Simulation = ({
  title,
  kind = 'transaction',
  choices,
  children,
  ...findings
}: SimulationProps) => (
  <Body>
    <PromptScrollView style={styles.scroller} contentContainerStyle={styles.scrolled}>
      <View>
        <WithHelp url={transactionSimulationHelpUrl}>
          <Title text={title} />
        </WithHelp>
        <Text2 color="muted">{`Our simulation shows that this ${kind}:`}</Text2>
      </View>
      <Findings {...findings} />
      {children}
    </PromptScrollView>
    <Choices {...choices} />
  </Body>
);

type Choice = { title: string; onPress: () => void };

type ChoicesProps = {
  /**
   * Choices takes isWarning out before it spreads the rest into the button, and turns it into the
   * caution variant.
   */
  primary: Choice & { isWarning?: boolean; disabled?: boolean };
  /**
   * All of the button's props are allowed, such as an icon, but a variant given here is
   * overridden, since "bare" comes after the spread.
   */
  secondary?: Parameters<typeof ButtonV2>[0];
};

export const Choices = ({ primary: { isWarning, ...primary }, secondary }: ChoicesProps) => (
  <View style={styles.choices}>
    <ButtonV2 {...primary} variant={isWarning ? 'caution' : 'primary'} />
    {secondary && <ButtonV2 {...secondary} variant="bare" />}
  </View>
);

/**
 * The double negation makes an empty text render nothing, rather than leave a bare string outside
 * a text component, which React Native doesn't allow.
 */
export const Progress = ({ text }: { text?: string }) => (
  <BottomSheetContentContainer style={styles.progress}>
    <LoadingIndicator />
    {!!text && <Text2 color="muted">{text}</Text2>}
  </BottomSheetContentContainer>
);

/**
 * Both body and scroller may shrink, and scroller doesn't grow: a short simulation takes only the
 * height it needs, and a long one takes the missing height from the scroller instead of the
 * buttons.
 */
const styles = StyleSheet.create({
  body: { flexShrink: 1, gap: sizes.s3 },
  scroller: { flexGrow: 0, flexShrink: 1, flexBasis: 'auto' },
  scrolled: { gap: sizes.s3 },
  withHelp: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  help: { width: 44, height: 44, alignItems: 'flex-end', justifyContent: 'center' },
  box: { flexGrow: 0 },
  finding: { padding: sizes.s3 },
  italic: { fontStyle: 'italic' },
  report: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  choices: { gap: sizes.s1 },
  progress: { minHeight: 160, alignItems: 'center', justifyContent: 'center', gap: sizes.s3 },
});
