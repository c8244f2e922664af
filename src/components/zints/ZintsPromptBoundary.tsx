/*
 * Wraps the content of a prompt in an error boundary with a Suspense boundary inside, so that the
 * children may suspend while they load and throw when a read fails. A caught error is tracked and
 * replaced by a view whose button closes the prompt and leads to the feed. Two hooks serve the
 * prompts themselves: one closes the current prompt, the other reports when a prompt becomes
 * active.
 */
import { type PropsWithChildren, Suspense, useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { type TrackEvent, useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { useFailedReads } from '@/components/screen/useFailedReads';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useGlobalPrompts } from '@/state/GlobalPrompts';

/**
 * Closing takes two calls: one tells the sheet to close, the other clears the prompt from the
 * shared prompt state. The returned function is new on every render, so an effect that depended on
 * it would run each time.
 */
export const useCloseZintsPrompt = () => {
  const { close } = useSheet();
  const { hideGlobalPrompt } = useGlobalPrompts();
  return () => {
    close({ duration: 350 });
    hideGlobalPrompt();
  };
};

/** Sends `event` each time the prompt is opened, and returns whether it is the active one. */
export const useTrackPromptShown = (promptKey: string, event: Parameters<TrackEvent>[0]) => {
  const { trackEvent } = useAnalytics();
  const isActive = useGlobalPrompts().activePromptKey === promptKey;
  // An effect event sees the latest `event` and `trackEvent` without being a dependency, so a
  // caller may pass a fresh object on each render without sending the event again.
  const trackShown = useEffectEvent(() => trackEvent(event));
  // Runs when `isActive` changes, and once on mounting. Opening, closing and opening again
  // therefore sends two events, as the closing sends none.
  useEffect(() => {
    if (isActive) trackShown();
  }, [isActive]);
  return isActive;
};

const Failure = ({ title, error }: { title: string; error: unknown }) => {
  // So that the next opening sends the request again.
  useFailedReads(error);
  const { colors } = useTheme();
  const close = useCloseZintsPrompt();
  const navigate = useNavigate();
  // The prompt closes before the navigation, so that it isn't left standing over the feed.
  const returnToFeed = () => {
    close();
    navigate('Feed');
  };
  return (
    <BottomSheetContentContainer>
      <View style={styles.failure}>
        <View style={[styles.badge, { backgroundColor: colors.actionDanger }]}>
          <Octicons name="alert" size={28} color={colors.textLight} />
        </View>
        <Text2 size="xl" weight="bold" align="center" accessibilityRole="header">
          {title}
        </Text2>
      </View>
      <ButtonV2 title="Return to feed" onPress={returnToFeed} />
    </BottomSheetContentContainer>
  );
};

/** The loading and failure views of a prompt that spends zints. */
export const ZintsPromptBoundary = ({
  failureTitle,
  children,
}: PropsWithChildren<{ failureTitle: string }>) => (
  <ErrorBoundary onError={trackError} renderFailure={error => <Failure title={failureTitle} error={error} />}>
    <Suspense fallback={<LoadingIndicator style={styles.loading} />}>{children}</Suspense>
  </ErrorBoundary>
);

const styles = StyleSheet.create({
  loading: { height: 300 },
  failure: { alignItems: 'center', gap: sizes.s4, paddingVertical: sizes.s12 },
  badge: { width: 64, height: 64, borderRadius: 32, alignItems: 'center', justifyContent: 'center' },
});
