/*
 * Turns a frame's transaction request into what the user sees and what the wallet is asked to do.
 * The view is picked from the wallet's outcome, the scan result and the user's choice to continue,
 * in a fixed order of precedence. The hand-over picks the wallet call that fits the method and
 * reduces both kinds of success to one hash. Nothing is kept between calls, so the caller holds
 * the outcome and the choice.
 */
import type { FrameTransaction, ResolvedTransaction } from '@/api/records/FrameTransaction';
import type { WalletAdapter, WalletResult } from '@/wallet/adapter';

/**
 * A transaction to send carries its chain id inside the params, typed data beside them. Any other
 * method falls back to '1'.
 */
export const chainIdOf = (transaction: FrameTransaction) => {
  if (transaction.method === 'eth_sendTransaction') return transaction.params.chainId;
  return transaction.method === 'eth_signTypedData_v4' ? String(transaction.chainId) : '1';
};

export type WalletOutcome = { type: 'failed'; isRejected: boolean } | { type: 'sent'; hash: string };

type TransactionView =
  | WalletOutcome
  | { type: 'waiting' }
  | { type: 'errors'; errors: string[] }
  | { type: 'preview'; stateChanges: string[] }
  | { type: 'warning'; severity: 'WARN' | 'BLOCK'; warnings: string[] };

const inPlainWords = (error: string) =>
  error.includes('(Insufficient funds)') ? 'You do not have enough funds.' : error;

export const transactionView = (
  { transactionScan }: ResolvedTransaction,
  {
    outcome,
    hasContinued,
    isRepeated = false,
  }: { outcome?: WalletOutcome; hasContinued: boolean; isRepeated?: boolean },
): TransactionView => {
  // The outcome outranks the scan, so a scan that arrives late can't replace a sent or failed
  // state.
  if (outcome) return outcome;
  // A payment that may have been made isn't handed over again by itself.
  if (!transactionScan) return isRepeated ? { type: 'preview', stateChanges: [] } : { type: 'waiting' };
  const { action, warnings = [], errors = [], stateChanges = [] } = transactionScan;
  // The warning comes before the errors: with action 'WARN' and one error, the user sees the
  // warning first, and the error only once hasContinued is true.
  if (action !== 'NONE' && !hasContinued)
    return { type: 'warning', severity: action, warnings: warnings.map(({ message }) => message) };
  if (errors.length)
    return { type: 'errors', errors: errors.map(error => inPlainWords(error.humanReadableError)) };
  return { type: 'preview', stateChanges: stateChanges.map(change => change.humanReadableDiff) };
};

/** On success, `hash` is the transaction hash or the signature. An unknown method never reaches the wallet. */
export const handToWallet = async (
  wallet: Pick<WalletAdapter, 'sendTransaction' | 'signTypedDataV4'>,
  transaction: FrameTransaction,
  frameUrl: string,
): Promise<WalletResult<{ hash: string }> | undefined> => {
  if (transaction.method === 'eth_sendTransaction') {
    const { to, data = '0x', value = '0', chainId, gas } = transaction.params;
    const sent = await wallet.sendTransaction({
      toAddress: to,
      data,
      weiValue: value,
      chainId,
      gasLimit: gas,
      actionSource: { url: frameUrl },
    });
    // The result isn't always an object, so its type is checked before success is read. Anything
    // but a success is passed on unchanged.
    return typeof sent === 'object' && sent.success ? { success: true, hash: sent.transactionHash } : sent;
  }
  if (transaction.method !== 'eth_signTypedData_v4') return undefined;
  const { domain, types, primaryType, message } = transaction.params;
  const signed = await wallet.signTypedDataV4(transaction.chainId, { domain, types, primaryType, message });
  return typeof signed === 'object' && signed.success ? { success: true, hash: signed.signature } : signed;
};
