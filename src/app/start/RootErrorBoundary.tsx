import { type PropsWithChildren, useEffect } from 'react';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { FullScreenRetryableError } from '@/components/screen/FullScreenRetryableError';
import { trackError } from '@/errors/trackError';
import { hideSplashSoon } from '@/state/Splash';

const RootFailure = ({ error, reset }: { error: unknown; reset: () => void }) => {
  useEffect(hideSplashSoon, []);
  return <FullScreenRetryableError error={error} resetErrorBoundary={async () => reset()} />;
};

/** The last resort: "Try again" draws the whole app anew, with the cache it had. */
export const RootErrorBoundary = ({ children }: PropsWithChildren) => (
  <ErrorBoundary
    onError={trackError}
    renderFailure={(error, reset) => <RootFailure error={error} reset={reset} />}
  >
    {children}
  </ErrorBoundary>
);
