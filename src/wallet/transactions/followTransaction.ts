import type { Address, Hex } from 'viem';
import { isSameAddress } from '@/wallet/hex';
import type { ReadClient } from '@/wallet/rpc/clients';

export type SentTransaction = {
  hash: Hex;
  from: Address;
  to?: Address;
  value?: bigint;
  data?: Hex;
  /** With it, a replacement is found even when the node has already dropped this transaction. */
  nonce?: number;
};

export type FollowedTransaction = {
  /** "replaced": a different transaction, such as a cancellation, took the nonce, and this one never ran. */
  status: 'succeeded' | 'reverted' | 'replaced';
  /** The hash that was mined. It differs from the awaited one after a speed-up too. */
  minedHash: Hex;
};

/**
 * Waits until a transaction's nonce is used, and tells by what. The library's wait also resolves with the receipt of
 * any other transaction that took the nonce; only a speed-up (same recipient, value and data) counts as this one.
 * Rejects when the wait fails or times out, which says nothing about the payment.
 */
export const followTransaction = async (
  reader: ReadClient,
  { hash, from, to, value = 0n, data = '0x', nonce }: SentTransaction,
): Promise<FollowedTransaction> => {
  let isSpeedUp = false;
  const receipt = await reader.waitForTransactionReceipt({
    hash,
    replacement: nonce === undefined ? undefined : { from, nonce, to, value, input: data },
    onReplaced: ({ transaction }) => {
      isSpeedUp =
        (to ? isSameAddress(to, transaction.to ?? undefined) : !transaction.to) &&
        transaction.value === value &&
        transaction.input.toLowerCase() === data.toLowerCase();
    },
  });
  const minedHash = receipt.transactionHash;
  if (minedHash.toLowerCase() !== hash.toLowerCase() && !isSpeedUp) return { status: 'replaced', minedHash };
  return { status: receipt.status === 'success' ? 'succeeded' : 'reverted', minedHash };
};
