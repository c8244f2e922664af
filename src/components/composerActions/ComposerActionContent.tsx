/*
 * Runs one composer action and shows its progress, its form page or its error.
 * `ComposerActionContent` checks the URL and gives each one its own `Run`, which reads the
 * action's record, posts the draft through `useComposerActionRun` and, once a form URL comes back,
 * mounts the web view. The progress bar follows the same states: posting until there is a form
 * URL, then loading until the page reports its load, then loaded.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useComposerAction } from '@/api/composer/composerActions';
import type { ComposerActionDraft } from '@/api/records/ComposerAction';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { FrameTransactionProvider } from '@/components/miniApps/transactions/FrameTransactionProvider';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { isSecureUrl } from '@/miniapps/formats/domains';
import { frameDomainOf } from '@/miniapps/olderFrames/frameLayout';
import { useNavigate } from '@/routing/useNavigationMethods';
import { ComposerActionWebView } from './ComposerActionWebView';
import { useComposerActionRun } from './useComposerActionRun';

type HeaderProps = { name?: string; url?: string; onCancelPress?: () => void };

/**
 * The domain has its own line, so it shows even when the action has no name. Its ellipsis goes at
 * the head, so a long domain keeps its end, the part that tells whose site it is.
 */
export const ComposerActionHeader = ({ name, url, onCancelPress }: HeaderProps) => {
  const { atoms } = useTheme();
  return (
    <View style={[styles.header, atoms.borderB]}>
      {onCancelPress && (
        <View style={styles.cancel}>
          <Link title="Cancel" variant="secondary" onPress={onCancelPress} />
        </View>
      )}
      {!!name && (
        <Text2 accessibilityRole="header" weight="semibold" numberOfLines={1} style={styles.title}>
          {name}
        </Text2>
      )}
      <Text2 size="xs" color="faint" numberOfLines={1} ellipsizeMode="head" style={styles.title}>
        {frameDomainOf(url)}
      </Text2>
    </View>
  );
};

const ErrorMessage = ({ message, onPress }: { message: string; onPress?: () => void }) => {
  const navigate = useNavigate();
  // Runs the acknowledgement first, which in the prompt closes the sheet, and then goes to the
  // feed.
  const returnHome = () => {
    onPress?.();
    navigate('Feed', {});
  };
  return (
    <View style={styles.error}>
      <Text2 role="alert" size="lg" align="center">
        {message}
      </Text2>
      <ButtonV2 title="Return to home" onPress={returnHome} />
    </View>
  );
};

/**
 * The two durations, in milliseconds, belong to `width` and `opacity`, in the order of
 * `transitionProperty` below. Posting jumps to an empty bar, loading creeps to half over 5
 * seconds, and loaded fills the rest in 300 ms while it fades over 600.
 */
const barStyles = {
  posting: { width: '0%', opacity: 1, transitionDuration: [0, 0] },
  loading: { width: '50%', opacity: 1, transitionDuration: [5000, 0] },
  loaded: { width: '100%', opacity: 0, transitionDuration: [300, 600] },
} satisfies Record<string, { width: `${number}%`; opacity: number; transitionDuration: number[] }>;

const ProgressBar = ({ stage }: { stage: keyof typeof barStyles }) => {
  const { colors } = useTheme();
  return (
    <Animated.View
      style={[
        styles.bar,
        {
          ...barStyles[stage],
          backgroundColor: colors.borderActionPrimary,
          transitionProperty: ['width', 'opacity'],
        },
      ]}
    />
  );
};

type ContentProps = {
  url?: string;
  quib?: ComposerActionDraft;
  /** A sheet is closed without it. */
  onCancelPress?: () => void;
  onCreateQuib: () => void;
  onErrorMessageAck?: () => void;
};

const withoutQuery = (url: string) => Object.assign(new URL(url), { search: '', hash: '' }).href;

const Run = ({
  url,
  quib = { text: '' },
  onCancelPress,
  onCreateQuib,
  onErrorMessageAck,
}: ContentProps & { url: string }) => {
  const { colors, atoms } = useTheme();
  const { name } = useComposerAction({ actionUrl: withoutQuery(url) }).data.result.action;
  // The post uses the full URL, query included, unlike the record lookup above.
  const { formUrl, error } = useComposerActionRun(url, quib);
  const [hasLoaded, setHasLoaded] = useState(false);
  const formStage = hasLoaded ? 'loaded' : 'loading';
  return (
    <>
      {/* In a sheet too, where a stranger's page would pass for one of the app's own questions. */}
      <ComposerActionHeader name={name} url={formUrl ?? url} onCancelPress={onCancelPress} />
      <View style={[atoms.flex1, { backgroundColor: colors.bgMuted }]}>
        {!!error && <ErrorMessage message={error} onPress={onErrorMessageAck} />}
        {isSecureUrl(formUrl) && (
          <FrameTransactionProvider>
            <ComposerActionWebView
              formUrl={formUrl}
              title={name ?? frameDomainOf(formUrl)}
              originalQuib={quib}
              onLoaded={() => setHasLoaded(true)}
              onCreateQuib={onCreateQuib}
            />
          </FrameTransactionProvider>
        )}
        <ProgressBar stage={formUrl ? formStage : 'posting'} />
      </View>
    </>
  );
};

/** One run of a composer action. It suspends until the action's record is known. */
export const ComposerActionContent = ({ url, ...props }: ContentProps) => {
  // The post happens once per mount, so without the key a changed URL would keep the outcome and
  // load state of the previous one.
  if (url && URL.canParse(url)) return <Run key={url} url={url} {...props} />;
  return (
    <>
      {props.onCancelPress && <ComposerActionHeader onCancelPress={props.onCancelPress} />}
      <ErrorMessage message="Action not found." onPress={props.onErrorMessageAck} />
    </>
  );
};

const styles = StyleSheet.create({
  header: { minHeight: 52, alignItems: 'center', justifyContent: 'center' },
  cancel: { position: 'absolute', left: sizes.s4, top: 0, bottom: 0, justifyContent: 'center' },
  title: { maxWidth: 150 },
  error: { flex: 1, justifyContent: 'center', gap: sizes.s4, padding: sizes.s6 },
  bar: { position: 'absolute', top: 0, left: 0, height: 2 },
});
