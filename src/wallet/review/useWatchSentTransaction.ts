import { trackError } from '@/errors/trackError';
import { sleep } from '@/utilities/scheduling';
import { findChainDefinition } from '@/wallet/chains';
import { usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import type { SentTransaction } from './reviewQueue';

const pauseBeforeReceipt = 200;

/** Lists an approved transaction as pending until its receipt arrives, also after its screen has gone. */
export const useWatchSentTransaction = () => {
  const { addPendingTransaction, removePendingTransaction } = usePendingTransactionEdits();
  const { getPublicClient } = useEthereumRpc();

  const watch = async ({ transaction, chainId, txHash, context }: SentTransaction) => {
    const chain = findChainDefinition(chainId);
    if (!chain) throw new Error('[EmbeddedWallet] No chain');
    await addPendingTransaction({
      address: transaction.from,
      chain,
      txHash,
      request: { method: 'eth_sendTransaction', params: [transaction] },
      metadata: { type: 'misc', context },
    });
    await sleep(pauseBeforeReceipt);
    await (await getPublicClient({ chain })).waitForTransactionReceipt({ hash: txHash });
    await removePendingTransaction(txHash);
  };

  return (sent: SentTransaction) => void watch(sent).catch(trackError);
};
