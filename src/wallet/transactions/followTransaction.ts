import type { Address, Hex } from 'viem';
import { sleep } from '@/utilities/scheduling';
import { isSameAddress } from '@/wallet/hex';
import type { ReadClient } from '@/wallet/rpc/clients';

type NonceReader = Pick<ReadClient, 'getTransactionCount' | 'getBlockNumber' | 'getBlock'>;

export type SentTransaction = {
  hash: Hex;
  from: Address;
  to?: Address;
  value?: bigint;
  data?: Hex;
  /** Without it, a replacement is only noticed if the node still knew this transaction. */
  nonce?: number;
};

export type FollowedTransaction = {
  /** "replaced": a different transaction, such as a cancellation, took the nonce, and this one never ran. */
  status: 'succeeded' | 'reverted' | 'replaced';
  /** The hash that was mined. It differs from the awaited one after a speed-up too. */
  minedHash: Hex;
};

const timeout = 180_000;
/**
 * Without a connection, each takes two seconds. A swap may still go out two minutes later: whoever gave it up earlier would
 * make another, and pay twice.
 */
const mostFailuresInARow = 70;

export const unlessNotFound = (error: unknown) => {
  if (error instanceof Error && /^Transaction(Receipt)?NotFoundError$/.test(error.name)) return undefined;
  throw error;
};

/** The mined transaction that used an account's nonce, however many blocks ago. */
export const findByNonce = async (reader: NonceReader, address: Address, nonce: number) => {
  const isUsedAt = async (blockNumber: bigint) =>
    blockNumber >= 0n && (await reader.getTransactionCount({ address, blockNumber })) > nonce;

  let used = await reader.getBlockNumber({ cacheTime: 0 });
  if (!(await isUsedAt(used))) return undefined;
  // Search back from the newest block, since nodes keep only recent states.
  let unused = used - 1n;
  for (let step = 2n; await isUsedAt(unused); step *= 2n) [used, unused] = [unused, unused - step];
  while (used - unused > 1n) {
    const middle = (used + unused) / 2n;
    if (await isUsedAt(middle)) used = middle;
    else unused = middle;
  }
  const { transactions } = await reader.getBlock({ blockNumber: used, includeTransactions: true });
  return transactions.find(mined => isSameAddress(mined.from, address) && mined.nonce === nonce);
};

/** Returns a function that asks the chain once, and resolves to undefined while the nonce is unused. */
export const watchTransaction = (reader: ReadClient, sent: SentTransaction) => {
  const { hash, from, to, value = 0n, data = '0x' } = sent;
  let { nonce } = sent;

  const outcomeOf = async (minedHash: Hex): Promise<FollowedTransaction | undefined> => {
    const receipt = await reader.getTransactionReceipt({ hash: minedHash }).catch(unlessNotFound);
    if (!receipt) return undefined;
    // A garbled response must not pass for a payment that failed.
    if (!receipt.status) throw new Error(`The receipt of ${minedHash} has no status`);
    return { status: receipt.status === 'success' ? 'succeeded' : 'reverted', minedHash };
  };

  return async (): Promise<FollowedTransaction | undefined> => {
    const own = await outcomeOf(hash);
    if (own) return own;
    // The receipt is still worth waiting for while this look-up fails.
    nonce ??= (await reader.getTransaction({ hash }).catch(() => undefined))?.nonce;
    const mined =
      nonce === undefined ? undefined : await findByNonce(reader, from, nonce).catch(() => undefined);
    if (!mined || mined.hash === hash.toLowerCase()) return undefined;
    const isSame =
      mined.to?.toLowerCase() === to?.toLowerCase() &&
      mined.value === value &&
      mined.input.toLowerCase() === data.toLowerCase();
    return isSame ? outcomeOf(mined.hash) : { status: 'replaced', minedHash: mined.hash };
  };
};

/**
 * Waits until a transaction's nonce is used, and tells by what: only a speed-up (same recipient, value and data) counts
 * as the transaction itself. The library's own wait reports any replacement like the original, and misses one that
 * was mined before it looked. Rejects when the wait fails or times out, which says nothing about the payment.
 */
export const followTransaction = async (
  reader: ReadClient,
  sent: SentTransaction,
): Promise<FollowedTransaction> => {
  const look = watchTransaction(reader, sent);
  const deadline = Date.now() + timeout;
  let failures = 0;
  do {
    try {
      const outcome = await look();
      if (outcome) return outcome;
      failures = 0;
    } catch (error) {
      failures += 1;
      if (failures === mostFailuresInARow) throw error;
    }
    await sleep(reader.pollingInterval);
  } while (Date.now() < deadline);
  // The app may have spent the whole time in the background.
  const outcome = await look();
  if (!outcome) throw new Error(`Timed out while waiting for transaction ${sent.hash}`);
  return outcome;
};
