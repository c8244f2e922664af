import { keccak256 } from 'viem/utils';
import { inTurnFor } from '@/platform/inTurnFor';
import { sleep } from '@/utilities/scheduling';
import { assertHex } from '@/wallet/hex';
import { isStillWanted, type PendingTransaction, transactionTurn } from '@/wallet/pendingTransactions';
import { unlessNotFound } from './followTransaction';
import { mostLooks, type Reader } from './replaceTransaction';

/** As long as the app waits for a transaction. */
const longestWait = 180_000;

/**
 * Whether no node knows a transaction, long after it was signed, and its nonce is free. A payment isn't given up while it
 * still goes out again, and what a page was handed never is: that may be sent at any time.
 */
export const wasNeverSent = async (tools: Reader, record: PendingTransaction) => {
  const { address, serialized } = record;
  if (!serialized || isStillWanted(record) || Date.now() - record.timestamp < longestWait) return false;
  // One that is still being sent has the turn, perhaps since before the device went to sleep.
  await inTurnFor(transactionTurn({ address, chainId: record.chain.id }), async () => {});
  try {
    const reader = await tools.getPublicClient(record);
    // After a speed-up, nodes have that one in place of the original, unless it got lost.
    const hashes = [assertHex(record.txHash), keccak256(serialized)];
    // Not all nodes behind one address have each waiting transaction, and whoever is told of a loss pays again.
    for (let look = 0; look < mostLooks; look += 1) {
      const found = await Promise.all(
        hashes.map(hash => reader.getTransaction({ hash }).catch(unlessNotFound)),
      );
      const next = await reader.getTransactionCount({ address: assertHex(address), blockTag: 'pending' });
      if (found.some(Boolean) || next > record.nonce) return false;
      await sleep(reader.pollingInterval);
    }
    return true;
  } catch {
    return false;
  }
};
