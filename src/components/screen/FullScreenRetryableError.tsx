/*
 * Shows a full-page error with a retry button, and reports each error it is given to analytics and
 * monitoring. Retrying runs the caller's reset, either from the button or through the hook that
 * watches the connection. The same space can instead show the debugging report, or a plain message
 * when a screen's content is missing. Which of these appears, and with what text, depends on the
 * surrounding route, the connection and the kind of error.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { use, useEffect, useEffectEvent, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { isHandledFetchError, isVellomireApiError } from '@/api/client/apiErrors';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Empty } from '@/components/states/Empty';
import { ErrorDebuggingExtras } from '@/components/states/ErrorDebuggingExtras';
import { ErrorIconWithDebugActions } from '@/components/states/ErrorIconWithDebugActions';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { isError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useSplash } from '@/state/Splash';
import { generateIdempotencyKey } from '@/utilities/generateIdempotencyKey';
import { useOnMount } from '@/utilities/hooks';
import { EndUserDebugging } from './EndUserDebugging';
import { describeMissing, getErrorDescription, isConnectionError } from './getErrorDescription';
import { useRetryWhenBackOnline } from './useRetryWhenBackOnline';

type FullScreenRetryableErrorProps = {
  error: unknown;
  resetErrorBoundary: () => Promise<unknown>;
  containerStyle?: StyleProp<ViewStyle>;
};

/** The attributes sent to monitoring and analytics when an error view is shown. */
export const describeView = (error: unknown, trackingId: string) => ({
  message: getErrorDescription(error),
  trackingId,
  hasTimeout: isVellomireApiError(error) && error.hasTimedOut,
  ...(isError(error) && { errorMessage: error.message }),
  ...(isVellomireApiError(error) && { errorEndpointName: error.endpointName }),
  ...(isHandledFetchError(error) && { errorStatus: error.status }),
});

/** Replaces a failed screen, or the whole app. Works without any providers. */
export const FullScreenRetryableError = ({
  error,
  resetErrorBoundary,
  containerStyle,
}: FullScreenRetryableErrorProps) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const { onAppInitialized } = useSplash();
  // The route context is empty outside a screen, so reading it directly also works at the app's
  // root.
  const isInScreen = !!use(NavigationRouteContext);
  // Created once per mount, so the id passed to the debugging extras matches the one in the
  // reports, even after the error changes.
  const [trackingId] = useState(generateIdempotencyKey);
  const [isDebugging, setIsDebugging] = useState(false);
  // The button and the automatic retry share this one action, so its busy state covers both.
  const { run: retry, isBusy: isRetrying } = useAsyncAction(resetErrorBoundary);

  const isOnline = useRetryWhenBackOnline(retry);

  useOnMount(onAppInitialized);

  // As an effect event this sees the current trackEvent without making it a dependency, so a new
  // function there doesn't report the same error twice.
  const report = useEffectEvent((seen: unknown) => {
    const view = describeView(seen, trackingId);
    trackEvent(MobileAmpEvent.ViewRetryableError, view);
    trackError(view.message, view);
  });
  // A changed error is reported again under the same tracking id; opening or closing the debugging
  // report sends nothing.
  useEffect(() => report(error), [error]);

  // Stays below all the hooks, since an early return above them would change their order between
  // renders.
  if (isDebugging) {
    return (
      <EndUserDebugging
        containerStyle={containerStyle}
        error={error}
        onFinishedDebugging={() => setIsDebugging(false)}
      />
    );
  }

  // Outside of a screen there would be no way on.
  const missing = isInScreen ? describeMissing(error) : undefined;
  // This view has no retry button, but its error is still reported, because the effect above is
  // set up before this return.
  if (missing) return <Empty icon="question" message={missing} />;

  // At the root, nothing else applies the bottom safe area inset.
  const paddingBottom = sizes.s4 + (isInScreen ? 0 : (initialWindowMetrics?.insets.bottom ?? 0));
  // Being offline counts as a connection problem whatever the error is. An offline TypeError
  // therefore shows only the connection advice, while an offline API error can show its own
  // description above it.
  const isConnection = !isOnline || isConnectionError(error);
  // Without a connection, a browser can't download the code of a screen either.
  const description = isOnline || isVellomireApiError(error) ? getErrorDescription(error) : '';
  return (
    <View style={[styles.page, { backgroundColor: colors.bgAppStart, paddingBottom }, containerStyle]}>
      <View style={styles.explanation}>
        <ErrorIconWithDebugActions connectionError={isConnection} onReset={resetErrorBoundary} />
        {description !== '' && (
          <Text2 size="lg" align="center">
            {description}
          </Text2>
        )}
        {isConnection && (
          <View>
            <Text2 weight="bold" align="center">
              Unstable connection
            </Text2>
            <Text2 color="faint" align="center">
              Check your connection and try again.
            </Text2>
          </View>
        )}
      </View>
      <ErrorDebuggingExtras errorTrackingId={trackingId} />
      <Press
        accessibilityRole="link"
        onPress={() => setIsDebugging(true)}
        hitSlop={hitSlop}
        style={styles.debug}
      >
        <Text2 size="sm" color="muted">
          {'Debug this error '}
          <Octicons name="bug" size={14} color={colors.textMuted} />
        </Text2>
      </Press>
      <ButtonV2 title="Try again" loading={isRetrying} onPress={retry} />
    </View>
  );
};

const styles = StyleSheet.create({
  // Below a search field on a small phone there may be too little room: better lose some of the icon than the text.
  page: { flex: 1, justifyContent: 'flex-end', gap: sizes.s3, padding: sizes.s4, overflow: 'hidden' },
  explanation: {
    flexGrow: 1,
    flexShrink: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s4,
    paddingHorizontal: sizes.s4,
  },
  debug: { alignSelf: 'center', paddingVertical: sizes.s2 },
});
