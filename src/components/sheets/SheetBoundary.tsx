/*
 * Keeps a sheet's loading and failure inside the sheet. While the content suspends, a spinner
 * stands in for it. An error thrown by the content is added to the error history, reported to
 * tracking, and then shown by a failure view that either names what is missing or offers a retry.
 */
import { type PropsWithChildren, Suspense } from 'react';
import { StyleSheet } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { describeMissing, getErrorDescription } from '@/components/screen/getErrorDescription';
import { useFailedReads } from '@/components/screen/useFailedReads';
import { useRetryWhenBackOnline } from '@/components/screen/useRetryWhenBackOnline';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useErrorHistory } from '@/errors/ErrorHistory';
import { trackError } from '@/errors/trackError';
import { BottomSheetContentContainer } from './BottomSheetContentContainer';
import { BottomSheetHeader } from './BottomSheetHeader';

const SheetFailure = ({ error, remount }: { error: unknown; remount: () => void }) => {
  const failedReads = useFailedReads(error);
  const retry = () => {
    // The reset comes first, so that the remounted children start from cleared reads rather than
    // from the failure just shown.
    failedReads.reset();
    remount();
  };
  // The button and this hook share one `retry`. The call stands above the early return because
  // hooks must run in the same order on every render.
  useRetryWhenBackOnline(retry);
  const missing = describeMissing(error);
  // A description of something missing becomes the title on its own, without an explanation or a
  // button.
  if (missing) {
    return (
      <BottomSheetContentContainer>
        <BottomSheetHeader title={missing} />
      </BottomSheetContentContainer>
    );
  }
  return (
    <BottomSheetContentContainer>
      <BottomSheetHeader title="This didn't load" />
      <Text2 color="muted" style={styles.explanation}>
        {getErrorDescription(error) || 'Check your connection and try again.'}
      </Text2>
      <ButtonV2 title="Try again" onPress={retry} />
    </BottomSheetContentContainer>
  );
};

/** Suspense and error boundary for a sheet, so that the screen behind is unaffected. */
export const SheetBoundary = ({ children }: PropsWithChildren) => {
  const { addError } = useErrorHistory();
  return (
    <ErrorBoundary
      onError={error => {
        addError(error);
        trackError(error);
      }}
      renderFailure={(error, reset) => <SheetFailure error={error} remount={reset} />}
    >
      <Suspense fallback={<LoadingIndicator style={styles.loading} />}>{children}</Suspense>
    </ErrorBoundary>
  );
};

const styles = StyleSheet.create({
  loading: { height: 160 },
  explanation: { marginBottom: sizes.s6 },
});
