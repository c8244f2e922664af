import type { WalletAdapter } from '@/wallet/adapter';
import type { usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import type { EthereumRpc } from '@/wallet/rpc/createEthereumRpc';

/** What the app's own transactions need: the wallet, the chain, and the list of pending transactions. */
export type TransactionTools = Pick<WalletAdapter, 'createWalletClient'> &
  Pick<EthereumRpc, 'getPublicClient'> &
  ReturnType<typeof usePendingTransactionEdits>;
