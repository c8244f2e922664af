/*
 * Catches the errors it accepts, records them and puts a retry view in place of the subtree. A
 * retry works in a fixed order: the failed reads are reset first, then React Query's error state,
 * and last the boundary, which renders the children again.
 */
import { QueryErrorResetBoundary } from '@tanstack/react-query';
import { type ComponentType, Fragment, type PropsWithChildren } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { isRetryableError } from '@/api/client/apiErrors';
import { useErrorHistory } from '@/errors/ErrorHistory';
import { trackError } from '@/errors/trackError';
import { ErrorBoundary } from './ErrorBoundary';
import { FullScreenRetryableError } from './FullScreenRetryableError';
import { useFailedReads } from './useFailedReads';

type BoundaryStyle = { containerStyle?: StyleProp<ViewStyle> };

type RetryableErrorBoundaryProps = PropsWithChildren<
  BoundaryStyle & {
    /** Which errors to catch; by default only those that a retry can fix. */
    accepts?: (error: unknown) => boolean;
    /** Wraps the retry view. */
    FailureFrame?: ComponentType<PropsWithChildren>;
  }
>;

/**
 * A component of its own because useFailedReads is a hook that needs the error, which exists only
 * once something has failed.
 */
const FailedReads = ({
  error,
  containerStyle,
  remount,
}: BoundaryStyle & { error: unknown; remount: () => void }) => {
  const { reset } = useFailedReads(error);
  // Resetting comes before remounting, since the children would otherwise meet the same failed
  // data again. It is async because the retry view expects a promise.
  const retry = async () => {
    reset();
    remount();
  };
  return (
    <FullScreenRetryableError error={error} containerStyle={containerStyle} resetErrorBoundary={retry} />
  );
};

/** Offers to retry failed loads in its subtree; other errors are rethrown. */
export const RetryableErrorBoundary = ({
  children,
  containerStyle,
  accepts = isRetryableError,
  FailureFrame = Fragment,
}: RetryableErrorBoundaryProps) => {
  const { addError } = useErrorHistory();
  return (
    <QueryErrorResetBoundary>
      {({ reset: resetReads }) => (
        <ErrorBoundary
          accepts={accepts}
          onError={error => {
            addError(error);
            trackError(error);
          }}
          renderFailure={(error, resetBoundary) => (
            <FailureFrame>
              <FailedReads
                error={error}
                containerStyle={containerStyle}
                remount={() => {
                  // Without this, React Query would hold back the refetch of a failed query on
                  // mount and throw its old error again.
                  resetReads();
                  resetBoundary();
                }}
              />
            </FailureFrame>
          )}
        >
          {children}
        </ErrorBoundary>
      )}
    </QueryErrorResetBoundary>
  );
};
