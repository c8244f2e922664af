import { type PropsWithChildren, type ReactNode, Suspense } from 'react';
import { isApiTokenAuthError } from '@/api/client/apiErrors';
import { trackError } from '@/errors/trackError';
import { ErrorBoundary } from './ErrorBoundary';
import { useFailedReads } from './useFailedReads';

/** Lets the read be tried again the next time the section mounts. */
const Failed = ({ error }: { error: unknown }) => {
  useFailedReads(error);
  return null;
};

/** For a section that a screen can do without: it loads on its own, and renders nothing if that fails. */
export const OptionalSection = ({
  placeholder,
  children,
}: PropsWithChildren<{ placeholder?: ReactNode }>) => (
  <ErrorBoundary
    accepts={error => !isApiTokenAuthError(error)}
    onError={trackError}
    renderFailure={error => <Failed error={error} />}
  >
    <Suspense fallback={placeholder}>{children}</Suspense>
  </ErrorBoundary>
);
