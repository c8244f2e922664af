import { QueryErrorResetBoundary, useQueryClient } from '@tanstack/react-query';
import type { PropsWithChildren } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { isRetryableError } from '@/api/client/apiErrors';
import { useErrorHistory } from '@/app/errors/ErrorHistory';
import { trackError } from '@/app/errors/trackError';
import { ErrorBoundary } from './ErrorBoundary';
import { FullScreenRetryableError } from './FullScreenRetryableError';
import { resetFailedReads } from './resetFailedReads';

/** Offers to load again what failed below it; failures that loading again can't mend pass on upwards. */
export const RetryableErrorBoundary = ({
  children,
  containerStyle,
}: PropsWithChildren<{ containerStyle?: StyleProp<ViewStyle> }>) => {
  const queryClient = useQueryClient();
  const { addError } = useErrorHistory();
  return (
    <QueryErrorResetBoundary>
      {({ reset: resetReads }) => (
        <ErrorBoundary
          accepts={isRetryableError}
          onError={error => {
            addError(error);
            trackError(error);
          }}
          renderFailure={(error, resetBoundary) => (
            <FullScreenRetryableError
              error={error}
              containerStyle={containerStyle}
              resetErrorBoundary={async () => {
                resetReads();
                resetFailedReads(queryClient);
                resetBoundary();
              }}
            />
          )}
        >
          {children}
        </ErrorBoundary>
      )}
    </QueryErrorResetBoundary>
  );
};
