/*
 * Turns a wallet request into a question for the scan, and the answer into what the review shows.
 * `scanOf` builds the question; `reviewContent` takes the state of the scan, and what the user has
 * already gone past, and picks one screen. Neither keeps state, so the caller has to hold on to
 * the result that was continued.
 */
import type { ScanAction, ScanRequest, TransactionScanResult } from '@/api/records/Wallet';
import type { RequesterContext } from '@/wallet/adapter';
import type { ReviewedRequest } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { signInSiteOf } from '@/wallet/review/signInMessage';

/** What to ask the backend about. A personal message has nothing to scan. */
export const scanOf = (
  request: ReviewedRequest,
  chainId: number,
): Pick<ScanRequest, 'account' | 'action'> | undefined => {
  if (request.method === 'personal_sign') return undefined;
  if (request.method === 'eth_signTypedData_v4') {
    const [account, json] = request.params;
    // The typed data arrives as JSON text and is sent as an object; text that doesn't parse throws
    // here.
    return { account, action: { method: request.method, params: JSON.parse(json), chainId } };
  }
  // Absent fields are sent as empty strings, and the chain goes along as text, unlike the number
  // used for typed data.
  const { from, to = '', data = '', value = '' } = request.params[0];
  const action: ScanAction = {
    method: 'eth_sendTransaction',
    params: { to, data, value, chainId: String(chainId), from },
  };
  return { account: from, action };
};

export type ScanState = { result?: TransactionScanResult; isPending?: boolean };

/** The scan as it was when the user went on past its warning. */
export type Continued = Pick<ScanState, 'result'>;

type Warning = { kind: 'warning'; type: 'WARNING' | 'MALICIOUS'; message: string; validationFailed: boolean };

export type ReviewContent =
  | { kind: 'loading' | 'verified' }
  | Warning
  | { kind: 'error'; error: NonNullable<TransactionScanResult['error']> };

const unconfirmed =
  'We were unable to confirm the safety of this transaction. Proceeding could put your funds at risk.';

/**
 * The details are spread last, so they override the defaults above them.
 */
const warning = (message: string, details?: Partial<Warning>): Warning => ({
  kind: 'warning',
  type: 'WARNING',
  message,
  validationFailed: false,
  ...details,
});

/** Whoever gets the signature could sign in to that site with it. */
const reviewMessage = (
  message: string,
  { domain }: RequesterContext,
  isContinued: boolean,
): ReviewContent => {
  const site = signInSiteOf(message);
  if (!site || site === domain || isContinued) return { kind: 'verified' };
  return warning(`${domain} asks you to sign in to another site: ${site}`);
};

export const reviewContent = (
  { request, context }: Pick<PendingWalletRequest, 'request' | 'context'>,
  { result, isPending }: ScanState,
  continued?: Continued,
): ReviewContent => {
  // A verdict that comes late hasn't been read.
  const isContinued = !!continued && continued.result === result;
  // Has to come before the checks of the scan: a message has none, and would end as unconfirmed.
  if (request.method === 'personal_sign') return reviewMessage(request.params[0], context, isContinued);
  if (isPending) return { kind: 'loading' };
  // Comes before the verdict, so neither a good one nor having continued hides an error.
  if (result?.error) return { kind: 'error', error: result.error };
  const type = result?.validation?.type;
  if (type === 'BENIGN' || isContinued) return { kind: 'verified' };
  // Anything but a known verdict warns, so a new type from the backend never passes as verified.
  if (type !== 'WARNING' && type !== 'MALICIOUS') return warning(unconfirmed, { validationFailed: true });
  return warning(result?.validation?.description ?? '', {
    type: type === 'MALICIOUS' ? 'MALICIOUS' : 'WARNING',
  });
};
