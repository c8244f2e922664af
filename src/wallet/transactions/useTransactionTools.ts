/*
 * Gathers the embedded wallet's signing client, the chain's reader and the edits of the pending
 * list into one object, which plain functions can take as an argument.
 */
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import type { TransactionTools } from './tools';

export const useTransactionTools = (): TransactionTools => {
  const { createWalletClient } = useEmbeddedWallet();
  const { getPublicClient } = useEthereumRpc();
  return { createWalletClient, getPublicClient, ...usePendingTransactionEdits() };
};
