import { getFirstApiErrorBody, getUnknownErrorMessage } from '@/api/client/apiErrors';

/** The message for a refused change, and the details for analytics. Only an unexpected failure has `error`. */
export const describeChangeFailure = (
  failure: unknown,
): { message: string; revertError?: string; error?: string } => {
  const body = getFirstApiErrorBody(failure);
  if (body?.reason === 'recovery_address_change_limit') return { message: 'Recovery change limit hit' };
  const revertError = (body?.data?.revertError as { name?: string } | undefined)?.name;
  if (body?.reason === 'transaction_would_revert' && revertError)
    return { message: `Transaction would revert: ${revertError}`, revertError };
  return {
    message: 'An unexpected error occurred',
    error: getUnknownErrorMessage(failure) ?? 'unknown error',
  };
};
