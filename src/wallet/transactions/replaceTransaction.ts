import type { Hex } from 'viem';
import { trackError } from '@/errors/trackError';
import { sleep } from '@/utilities/scheduling';
import { isOpStack } from '@/wallet/chains';
import type { useEstimateGas } from '@/wallet/fees/estimateGas';
import { assertHex, isSameAddress } from '@/wallet/hex';
import type { PendingTransaction } from '@/wallet/pendingTransactions';
import { followTransaction, type SentTransaction, watchTransaction } from './followTransaction';
import { refuseIfOld, unlessUnsent } from './inDoubt';
import {
  atMostTriple,
  computeReplacementFees,
  feeIncrease,
  feesToOutbid,
  type NormalizedTransaction,
  normalizeTransaction,
  type ReplacementFees,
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

export type Reader = Pick<TransactionTools, 'getPublicClient'>;

export type ReplacementTools = TransactionTools & ReturnType<typeof useEstimateGas>;

/**
 * What was signed, or else what was asked for. Never what a node says of the transaction: it could name another receiver
 * or amount.
 */
const readOriginal = async ({ serialized, request }: PendingTransaction) => {
  if (!serialized) return normalizeTransaction(request);
  return normalizeTransaction((await import('./readSigned')).readSigned(serialized));
};

/** The least that any other transaction in its place has to offer. */
export const feesToReplace = async (record: PendingTransaction) => {
  const fees = feesToOutbid(await readOriginal(record));
  // The cancellation has raised them once already, and may have a price in place of both.
  return record.isCancelled ? feesToOutbid({ gasPrice: fees.maxFeePerGas }) : fees;
};

/** The original at the prices that its replacement has to outbid: a cancellation has raised them once already. */
const toOutbid = (original: NormalizedTransaction, { isCancelled, chain }: PendingTransaction) =>
  isCancelled ? { ...original, ...computeReplacementFees(original, {}, isOpStack(chain.id)) } : original;

const priceReplacement = async (tools: ReplacementTools, record: PendingTransaction) => {
  const original = await readOriginal(record);
  const { chain } = record;
  const { to, data, value } = original;
  const estimate = await tools.estimateGas({ from: assertHex(record.address), chain, to, data, value });
  const fees = computeReplacementFees(toOutbid(original, record), estimate, isOpStack(chain.id));
  return { fees, increase: feeIncrease(original, estimate, isOpStack(chain.id), fees) };
};

/** Undefined while the transaction waits, and when the chain can't tell. */
const fateOf = async ({ getPublicClient }: Reader, record: PendingTransaction) => {
  try {
    const { to, value, data } = await readOriginal(record);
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

/** Enough for a node that lags behind another one. */
export const mostLooks = 10;

/** What became of a transaction whose nonce is known to be used. Undefined if the chain can't tell. */
export const findOutcome = async (tools: Reader, record: PendingTransaction) => {
  const { pollingInterval } = await tools.getPublicClient(record);
  for (let look = 0; look < mostLooks; look += 1) {
    const fate = await fateOf(tools, record);
    if (fate) return fate.status;
    await sleep(pollingInterval);
  }
  return undefined;
};

/** Whether or not the cancellation succeeds, the app must not send the payment again. */
const recordCancellation = async (tools: TransactionTools, record: PendingTransaction) => {
  await tools.addPendingTransaction({ ...record, isCancelled: true });
  // A full storage only takes a shorter entry.
  if (!tools.getPendingTransaction(record.txHash)?.isCancelled)
    await tools.addPendingTransaction({ ...record, serialized: undefined, isCancelled: true });
};

const lacksFunds = (error: unknown) => /insufficient funds|exceeds the balance/i.test(String(error));

const sendReplacement = async (
  tools: ReplacementTools,
  record: PendingTransaction,
  kind: Replacement,
  shownFees: ReplacementFees | undefined,
): Promise<SentTransaction> => {
  const confirmedAt = Date.now();
  const original = await readOriginal(record);
  // A cancellation is in a hurry. A payment that waits for lower prices would wait on with the least that nodes want.
  const priceUnseen = async () =>
    kind === 'cancel'
      ? computeReplacementFees(toOutbid(original, record), {}, isOpStack(record.chain.id))
      : atMostTriple((await priceReplacement(tools, record)).fees, original);
  const fees = shownFees ?? (await priceUnseen());
  refuseIfOld(confirmedAt);
  const { nonce } = record;
  const update = async (next: PendingTransaction) => {
    if (tools.getPendingTransaction(record.txHash)) await tools.addPendingTransaction(next);
  };
  const client = await tools.createWalletClient(record.chain, async ({ serialized }) => {
    if (kind === 'cancel') return () => {};
    // It is what goes out again if it gets lost, and what the next replacement has to outbid.
    await update({ ...record, serialized, isCancelled: false });
    return () => update(record);
  });
  const from = client.account.address;
  if (!isSameAddress(from, record.address)) throw new Error('The transaction was sent by another wallet');

  const { to, value, data } = kind === 'cancel' ? ({ to: from, value: 0n, data: '0x' } as const) : original;
  const send = (limits: ReplacementFees) =>
    unlessUnsent(client.sendTransaction({ to, value, data, nonce, ...limits }));
  const { hash } = await send(fees).catch(error => {
    // A transfer of nothing needs less gas than most of what it replaces.
    if (kind === 'cancel' && lacksFunds(error)) return send({ ...fees, gas: undefined });
    throw error;
  });
  return { hash, from, to, value, data, nonce };
};

/**
 * Sends a transaction with the nonce of a pending one, and waits for either; never rejects. The record is removed as
 * soon as the nonce is known to be used. The fees are those that the person has seen, or else what nodes want at least.
 */
export const replaceTransaction = async (
  tools: ReplacementTools,
  originalHash: string,
  kind: Replacement,
  fees?: ReplacementFees,
): Promise<AlterTransactionResult> => {
  const record = tools.getPendingTransaction(originalHash);
  if (!record) return { state: 'error-sending', error: new Error('Transaction not found') };
  if (kind === 'cancel') await recordCancellation(tools, record);
  // Its new time keeps an old one from being given up before the speed-up is out.
  else await tools.addPendingTransaction(record);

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
    sent = await sendReplacement(tools, record, kind, fees);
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

/** The fees of a cancellation or a speed-up, and what it costs on top of the original, in wei; never rejects. */
export const estimateReplacement = async (tools: ReplacementTools, record: PendingTransaction) => {
  try {
    const { fees, increase } = await priceReplacement(tools, record);
    return increase === undefined ? undefined : { fees, increase };
  } catch (error) {
    trackError(error instanceof Error ? error : new Error('Unknown error estimating speed up gas'));
    return undefined;
  }
};
