import type { ScanAction, ScanRequest, TransactionScanResult } from '@/api/records/Wallet';
import type { ReviewedRequest } from '@/wallet/review/readRequest';

/** What to ask the backend about. A personal message has nothing to scan. */
export const scanOf = (
  request: ReviewedRequest,
  chainId: number,
): Pick<ScanRequest, 'account' | 'action'> | undefined => {
  if (request.method === 'personal_sign') return undefined;
  if (request.method === 'eth_signTypedData_v4') {
    const [account, json] = request.params;
    return { account, action: { method: request.method, params: JSON.parse(json), chainId } };
  }
  const { from, to = '', data = '', value = '' } = request.params[0];
  const action: ScanAction = {
    method: 'eth_sendTransaction',
    params: { to, data, value, chainId: String(chainId), from },
  };
  return { account: from, action };
};

export type ScanState = { result?: TransactionScanResult; isPending: boolean };

export type ReviewContent =
  | { kind: 'loading' | 'verified' }
  | { kind: 'warning'; type: 'WARNING' | 'MALICIOUS'; message: string; validationFailed: boolean }
  | { kind: 'error'; error: NonNullable<TransactionScanResult['error']> };

const unconfirmed =
  'We were unable to confirm the safety of this transaction. Proceeding could put your funds at risk.';

export const reviewContent = ({ result, isPending }: ScanState, isContinued: boolean): ReviewContent => {
  if (isPending) return { kind: 'loading' };
  if (result?.error) return { kind: 'error', error: result.error };
  const type = result?.validation?.type;
  if (type === 'BENIGN' || isContinued) return { kind: 'verified' };
  if (type !== 'WARNING' && type !== 'MALICIOUS') {
    return { kind: 'warning', type: 'WARNING', message: unconfirmed, validationFailed: true };
  }
  const message = result?.validation?.description ?? '';
  return {
    kind: 'warning',
    type: type === 'MALICIOUS' ? 'MALICIOUS' : 'WARNING',
    message,
    validationFailed: false,
  };
};
