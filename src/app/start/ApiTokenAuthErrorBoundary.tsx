/*
 * Catches API token errors thrown while rendering below it and shows the custody notice in place
 * of the app, until signing out resets the boundary.
 */
import type { PropsWithChildren } from 'react';
import { isApiTokenAuthError } from '@/api/client/apiErrors';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { useErrorHistory } from '@/errors/ErrorHistory';
import { WrongCustodyAddressError } from './WrongCustodyAddressError';

/** Replaces the app when the account has moved to another custody address. */
export const ApiTokenAuthErrorBoundary = ({ children }: PropsWithChildren) => {
  // The error history must be provided above this boundary, as must the wallet that the notice
  // signs out of.
  const { addError } = useErrorHistory();
  return (
    <ErrorBoundary
      accepts={isApiTokenAuthError}
      onError={addError}
      renderFailure={(error, reset) => <WrongCustodyAddressError error={error} onSignedOut={reset} />}
    >
      {children}
    </ErrorBoundary>
  );
};
