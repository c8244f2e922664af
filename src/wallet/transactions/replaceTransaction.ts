import type { Hex } from 'viem';
import { trackError } from '@/errors/trackError';
import { isOpStack } from '@/wallet/chains';
import type { useEstimateGas } from '@/wallet/fees/estimateGas';
import { assertHex, isSameAddress } from '@/wallet/hex';
import type { PendingTransaction } from '@/wallet/pendingTransactions';
import { followTransaction, type SentTransaction, watchTransaction } from './followTransaction';
import { unlessUnsent } from './inDoubt';
import {
  computeReplacementFees,
  feeIncrease,
  type NormalizedTransaction,
  normalizeTransaction,
} from './replacementFees';
import type { TxState } from './sendTransaction';
import type { TransactionTools } from './tools';

export type Replacement = 'cancel' | 'speed up';

export type AlterTransactionResult = {
  state: Exclude<TxState, 'pending'>;
  /** The replacement's. */
  txHash?: Hex;
  error?: Error;
  /** The original is known to have been mined. */
  isTooLate?: boolean;
};

type Reader = Pick<TransactionTools, 'getPublicClient'>;

export type ReplacementTools = TransactionTools &
  ReturnType<typeof useEstimateGas> & {
    /** The originals that have been read from the chain, by hash. */
    originals: Map<string, NormalizedTransaction>;
  };

/** The remembered request stands in when the chain can't tell. */
const fetchOriginalTransaction = async (
  { getPublicClient, originals }: ReplacementTools,
  record: PendingTransaction,
) => {
  const { txHash, chain } = record;
  try {
    const original =
      originals.get(txHash) ??
      normalizeTransaction(
        await (await getPublicClient({ chain })).getTransaction({ hash: assertHex(txHash) }),
      );
    originals.set(txHash, original);
    return original;
  } catch {
    return normalizeTransaction(record.request);
  }
};

const priceOriginal = async (tools: ReplacementTools, record: PendingTransaction) => {
  const original = await fetchOriginalTransaction(tools, record);
  const { to, data, value } = original;
  const estimate = await tools.estimateGas({
    from: assertHex(record.address),
    chain: record.chain,
    to,
    data,
    value,
  });
  return { original, estimate };
};

/** Undefined while the transaction waits, and when the chain can't tell. */
const fateOf = async ({ getPublicClient }: Reader, record: PendingTransaction) => {
  try {
    const { to, value, data } = normalizeTransaction(record.request);
    const { nonce } = record;
    const sent = { hash: assertHex(record.txHash), from: assertHex(record.address), to, value, data, nonce };
    return await watchTransaction(await getPublicClient({ chain: record.chain }), sent)();
  } catch {
    return undefined;
  }
};

/** Whether the transaction, or a replacement of it, has been mined. False when the chain can't tell. */
export const hasSettled = async (tools: Reader, record: PendingTransaction) => {
  try {
    const reader = await tools.getPublicClient({ chain: record.chain });
    return (await reader.getTransactionCount({ address: assertHex(record.address) })) > record.nonce;
  } catch {
    return false;
  }
};

/** Whether another transaction has used the nonce. */
export const wasReplaced = async (tools: Reader, record: PendingTransaction) =>
  (await fateOf(tools, record))?.status === 'replaced';

const sendReplacement = async (
  tools: ReplacementTools,
  record: PendingTransaction,
  kind: Replacement,
): Promise<SentTransaction> => {
  const { original, estimate } = await priceOriginal(tools, record);
  const { nonce } = record;
  const client = await tools.createWalletClient(record.chain);
  const from = client.account.address;
  if (!isSameAddress(from, record.address)) throw new Error('The transaction was sent by another wallet');

  const { to, value, data } = kind === 'cancel' ? ({ to: from, value: 0n, data: '0x' } as const) : original;
  const fees = computeReplacementFees(original, estimate, isOpStack(record.chain.id));
  const { hash } = await unlessUnsent(client.sendTransaction({ to, value, data, nonce, ...fees }));
  return { hash, from, to, value, data, nonce };
};

/**
 * Sends a transaction with the nonce of a pending one, and waits for either; never rejects. The record is removed as
 * soon as the nonce is known to be used.
 */
export const replaceTransaction = async (
  tools: ReplacementTools,
  originalHash: string,
  kind: Replacement,
): Promise<AlterTransactionResult> => {
  const record = tools.getPendingTransaction(originalHash);
  if (!record) return { state: 'error-sending', error: new Error('Transaction not found') };
  // Whether or not the cancellation succeeds, the app must not send the payment again.
  if (kind === 'cancel') await tools.addPendingTransaction({ ...record, serialized: undefined });

  /** After a restart or a timeout, an earlier replacement may be what took the nonce, rather than the original. */
  const settle = async (failure: AlterTransactionResult): Promise<AlterTransactionResult> => {
    const fate = await fateOf(tools, record);
    if (!fate) return failure;
    await tools.removePendingTransaction(originalHash);
    const { status, minedHash: txHash } = fate;
    if (status === 'replaced')
      return kind === 'cancel' ? { state: 'succeeded', txHash } : { ...failure, state: 'error-sending' };
    const wasSpedUp = txHash.toLowerCase() !== originalHash.toLowerCase();
    return wasSpedUp && kind === 'speed up' ? { state: status, txHash } : { ...failure, isTooLate: true };
  };

  const explain = (prefix: string, thrown: unknown) => {
    const cause = thrown instanceof Error ? thrown : new Error('Unknown error');
    const error = new Error(`${prefix}: ${cause.message}`, { cause });
    trackError(error);
    return error;
  };

  let sent: SentTransaction;
  try {
    sent = await sendReplacement(tools, record, kind);
  } catch (error) {
    return settle({ state: 'error-sending', error: explain(`error sending ${kind} transaction`, error) });
  }

  const { hash: txHash } = sent;
  try {
    const reader = await tools.getPublicClient({ chain: record.chain });
    const { status, minedHash } = await followTransaction(reader, sent);
    await tools.removePendingTransaction(originalHash);
    if (minedHash.toLowerCase() === txHash.toLowerCase())
      return { state: status === 'succeeded' ? 'succeeded' : 'reverted', txHash };
    const error = new Error('Another transaction was confirmed first');
    const lost = { state: 'error-monitoring', txHash, error } as const;
    const originalWon = minedHash.toLowerCase() === originalHash.toLowerCase();
    return originalWon ? { ...lost, isTooLate: true } : await settle(lost);
  } catch (thrown) {
    const error = explain(`error monitoring ${kind} transaction ${txHash}`, thrown);
    return settle({ state: 'error-monitoring', txHash, error });
  }
};

/** What a cancellation or a speed-up costs on top of the original, in wei; never rejects. */
export const estimateFeeIncrease = async (tools: ReplacementTools, record: PendingTransaction) => {
  try {
    const { original, estimate } = await priceOriginal(tools, record);
    return feeIncrease(original, estimate, isOpStack(record.chain.id));
  } catch (error) {
    trackError(error instanceof Error ? error : new Error('Unknown error estimating speed up gas'));
    return undefined;
  }
};
