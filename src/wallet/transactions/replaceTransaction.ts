import type { Hex } from 'viem';
import { trackError } from '@/errors/trackError';
import { isOpStack } from '@/wallet/chains';
import type { useEstimateGas } from '@/wallet/fees/estimateGas';
import { assertHex, isSameAddress } from '@/wallet/hex';
import type { PendingTransaction } from '@/wallet/pendingTransactions';
import { followTransaction, type SentTransaction } from './followTransaction';
import {
  feeIncrease,
  type NormalizedTransaction,
  normalizeTransaction,
  replacementFees,
} from './replacementFees';
import type { TxState } from './sendTransaction';
import type { TransactionTools } from './tools';

export type Replacement = 'cancel' | 'speed up';

/** `txHash` is the replacement's. */
export type AlterTransactionResult = { state: Exclude<TxState, 'pending'>; txHash?: Hex; error?: Error };

type Reader = Pick<TransactionTools, 'getPublicClient'>;

export type ReplacementTools = TransactionTools &
  ReturnType<typeof useEstimateGas> & {
    /** The originals that have been read from the chain, by hash. */
    originals: Map<string, NormalizedTransaction>;
  };

/** The remembered request stands in when the chain can't tell. */
const findOriginal = async ({ getPublicClient, originals }: ReplacementTools, record: PendingTransaction) => {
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
    const remembered = normalizeTransaction(record.request);
    return { ...remembered, nonce: record.nonce ?? remembered.nonce };
  }
};

const priceOriginal = async (tools: ReplacementTools, record: PendingTransaction) => {
  const original = await findOriginal(tools, record);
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

const isMined = async ({ getPublicClient }: Reader, { chain, txHash }: PendingTransaction) => {
  try {
    return !!(await (await getPublicClient({ chain })).getTransactionReceipt({ hash: assertHex(txHash) }));
  } catch {
    return false;
  }
};

/** Whether the transaction, or a replacement of it, has been mined. False when the chain can't tell. */
export const hasSettled = async (tools: Reader, record: PendingTransaction) => {
  if (record.nonce === undefined) return isMined(tools, record);
  try {
    const reader = await tools.getPublicClient({ chain: record.chain });
    return (await reader.getTransactionCount({ address: assertHex(record.address) })) > record.nonce;
  } catch {
    return false;
  }
};

const sendReplacement = async (
  tools: ReplacementTools,
  record: PendingTransaction,
  kind: Replacement,
): Promise<SentTransaction> => {
  const { original, estimate } = await priceOriginal(tools, record);
  const { nonce } = original;
  // Left to the wallet, the next free nonce would make this a second payment.
  if (nonce === undefined) throw new Error("The transaction's nonce is unknown");
  const client = await tools.createWalletClient(record.chain);
  const from = client.account.address;
  if (!isSameAddress(from, record.address)) throw new Error('The transaction was sent by another wallet');

  const { to, value, data } = kind === 'cancel' ? ({ to: from, value: 0n, data: '0x' } as const) : original;
  const fees = replacementFees(original, estimate, isOpStack(record.chain.id));
  const hash = await client.sendTransaction({ to, value, data, nonce, ...fees });
  return { hash, from, to, value, data, nonce };
};

/**
 * Sends a transaction with the nonce of a pending one, and waits for either; never rejects. The record is removed as
 * soon as the nonce is known to be used, so an error without a record means that the original won.
 */
export const replaceTransaction = async (
  tools: ReplacementTools,
  originalHash: string,
  kind: Replacement,
): Promise<AlterTransactionResult> => {
  const record = tools.getPendingTransaction(originalHash);
  if (!record) return { state: 'error-sending', error: new Error('Transaction not found') };

  const explain = async (prefix: string, thrown: unknown) => {
    const cause = thrown instanceof Error ? thrown : new Error('Unknown error');
    const error = new Error(`${prefix}: ${cause.message}`, { cause });
    trackError(error);
    if (await isMined(tools, record)) await tools.removePendingTransaction(originalHash);
    return error;
  };

  let sent: SentTransaction;
  try {
    sent = await sendReplacement(tools, record, kind);
  } catch (error) {
    return { state: 'error-sending', error: await explain(`error sending ${kind} transaction`, error) };
  }

  const txHash = sent.hash;
  try {
    const reader = await tools.getPublicClient({ chain: record.chain });
    const { status, minedHash } = await followTransaction(reader, sent);
    await tools.removePendingTransaction(originalHash);
    if (minedHash.toLowerCase() !== txHash.toLowerCase())
      return {
        state: 'error-monitoring',
        txHash,
        error: new Error('The original transaction was confirmed'),
      };
    return { state: status === 'succeeded' ? 'succeeded' : 'reverted', txHash };
  } catch (error) {
    const prefix = `error monitoring ${kind} transaction ${txHash}`;
    return { state: 'error-monitoring', txHash, error: await explain(prefix, error) };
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
