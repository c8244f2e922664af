import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Circle, Path } from 'react-native-svg';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { LineDrawing } from '@/components/glyphs/LineDrawing';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { tokenLinksHelpUrl } from '@/settings';
import { useOnMount } from '@/utilities/hooks';
import { openPage } from './openPage';

type Subject = { ticker: string } | { address: string };

const NoTokensIcon = () => {
  const { colors } = useTheme();
  return (
    <LineDrawing strokeWidth={1.5} color={colors.textMuted}>
      <Circle cx={9} cy={9} r={6} />
      <Path d="M18.1 9.9a6 6 0 1 1-8.2 8.2M8 7.5h1V11" />
    </LineDrawing>
  );
};

/** The box that stands in for missing token data. It reports its subject once: give it a key if that changes. */
export const MissingData = ({ subject, children }: PropsWithChildren<{ subject: Subject }>) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  useOnMount(() => trackEvent(SharedAmpEvent.NoTokensFound, subject));
  return <View style={[styles.box, { backgroundColor: colors.bgFaint }]}>{children}</View>;
};

const LearnMore = ({ ticker }: { ticker: string }) => {
  const { atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const open = () => {
    trackEvent(SharedAmpEvent.PressNoTokensFoundLearnMore, { ticker });
    void openPage(tokenLinksHelpUrl);
  };
  return (
    <TextWithPress style={atoms.colorLink} onPress={open}>
      Learn more
    </TextWithPress>
  );
};

export const NoTokensFound = (subject: Subject) => {
  const { colors } = useTheme();
  return (
    <MissingData key={JSON.stringify(subject)} subject={subject}>
      <View style={[styles.disc, { backgroundColor: colors.bgMuted }]}>
        <NoTokensIcon />
      </View>
      <Text2 size="sm" color="muted" align="center">
        Still gathering data — check back later.{' '}
        {'ticker' in subject && <LearnMore ticker={subject.ticker} />}
      </Text2>
    </MissingData>
  );
};

const styles = StyleSheet.create({
  box: { alignItems: 'center', gap: sizes.s3, padding: sizes.s6, borderRadius: 16 },
  disc: { width: 48, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
});
