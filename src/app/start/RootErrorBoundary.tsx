/*
 * Shows a full-screen error with a retry when nothing further in has caught a render error.
 */
import { useQueryClient } from '@tanstack/react-query';
import { type PropsWithChildren, useEffect } from 'react';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { FullScreenRetryableError } from '@/components/screen/FullScreenRetryableError';
import { dropCachedReads } from '@/components/screen/useFailedReads';
import { trackError } from '@/errors/trackError';
import { hideSplashSoon } from '@/state/Splash';

const RootFailure = ({ error, reset }: { error: unknown; reset: () => void }) => {
  // This screen replaces the part of the app that would have hidden the splash, and stands outside
  // SplashProvider, so it can't use that context.
  useEffect(hideSplashSoon, []);
  const queryClient = useQueryClient();
  const retry = async () => {
    // Must come before the reset, or the children would render from the same cached response and
    // crash again.
    dropCachedReads(queryClient);
    reset();
  };
  return <FullScreenRetryableError error={error} resetErrorBoundary={retry} />;
};

/** The last resort. A cached response may have caused the error, so "Try again" refetches everything. */
export const RootErrorBoundary = ({ children }: PropsWithChildren) => (
  <ErrorBoundary
    onError={trackError}
    renderFailure={(error, reset) => <RootFailure error={error} reset={reset} />}
  >
    {children}
  </ErrorBoundary>
);
