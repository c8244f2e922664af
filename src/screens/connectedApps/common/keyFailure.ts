/*
 * Turns an API error into a small union that a screen can branch on, and words a revert for the
 * user.
 */
import { getFirstApiErrorBody } from '@/api/client/apiErrors';

export type KeyFailure =
  | { reason: 'transaction_would_revert'; revertName: string }
  | { reason: 'key_transaction_limit' | 'payment_failed' | 'unknown' };

/** Why the backend refused to add or remove a key. */
export const failureOf = (error: unknown): KeyFailure => {
  const body = getFirstApiErrorBody(error);
  const reason = body?.reason;
  if (reason === 'key_transaction_limit') return { reason };
  // A missing body or an unlisted reason ends here, so the lookup of `data` below runs for reverts
  // alone.
  if (reason !== 'transaction_would_revert') return { reason: 'unknown' };
  const { data } = body as { data?: { revertError?: { name?: string } } };
  return { reason, revertName: data?.revertError?.name ?? 'Unknown' };
};

export const describeRevert = (revertName: string) => `Transaction would revert: ${revertName}.`;
