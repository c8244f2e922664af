/*
 * Supplies the two callbacks that the review queue calls for an approved transaction. `onSigned`
 * adds it to the pending list under its hash, and `onSent` starts `watch`, which removes it by the
 * same hash. A transaction that is handed over signed gets no `onSent`, so nothing here waits for
 * its receipt.
 */
import type { Hex } from 'viem';
import { trackError } from '@/errors/trackError';
import { sleep } from '@/utilities/scheduling';
import type { SignedTransaction } from '@/wallet/adapter';
import { getChainDefinition } from '@/wallet/chains';
import { usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import type { ApprovedTransaction } from './reviewQueue';

const pauseBeforeReceipt = 200;

/** Lists an approved transaction as pending until its receipt arrives, also after its screen has gone. */
export const useWatchSentTransaction = () => {
  const { addPendingTransaction, removePendingTransaction } = usePendingTransactionEdits();
  const { getPublicClient } = useEthereumRpc();

  const watch = async ({ chainId }: ApprovedTransaction, txHash: Hex) => {
    await sleep(pauseBeforeReceipt);
    const reader = await getPublicClient({ chain: getChainDefinition(chainId) });
    await reader.waitForTransactionReceipt({ hash: txHash });
    // A reverted transaction has a receipt too, so it also leaves the list. If the wait fails,
    // this isn't reached and the entry stays.
    await removePendingTransaction(txHash);
  };

  return {
    // The nonce comes from the signed transaction, since the request may have had none.
    onSigned: async (
      { transaction, isHandedOver, chainId, context }: ApprovedTransaction,
      { hash, nonce, serialized }: SignedTransaction,
    ) =>
      addPendingTransaction({
        address: transaction.from,
        chain: getChainDefinition(chainId),
        txHash: hash,
        nonce,
        // The app never sends what it was only asked to sign.
        serialized: isHandedOver ? undefined : serialized,
        request: { method: 'eth_sendTransaction', params: [transaction] },
        metadata: { type: 'misc', context },
      }),
    // Not awaited, so the approval doesn't last until the receipt.
    onSent: (approved: ApprovedTransaction, txHash: Hex) => void watch(approved, txHash).catch(trackError),
  };
};
