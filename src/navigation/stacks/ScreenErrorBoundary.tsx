import type { PropsWithChildren } from 'react';
import { isApiTokenAuthError } from '@/api/client/apiErrors';
import { trackError } from '@/app/errors/trackError';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { FullScreenRetryableError } from '@/components/screen/FullScreenRetryableError';

// The whole app stops when the account belongs to somebody else's key.
const concernsThisScreen = (error: unknown) => !isApiTokenAuthError(error);

/** A screen that can't be drawn fails alone: header, tabs and other screens go on. */
export const ScreenErrorBoundary = ({ children }: PropsWithChildren) => (
  <ErrorBoundary
    accepts={concernsThisScreen}
    onError={trackError}
    renderFailure={(error, reset) => (
      <FullScreenRetryableError error={error} resetErrorBoundary={async () => reset()} />
    )}
  >
    {children}
  </ErrorBoundary>
);
