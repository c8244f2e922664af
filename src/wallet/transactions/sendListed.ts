import type { NewTransaction, OwnTransaction } from '@/wallet/pendingTransactions';
import { unlessUnsent } from './inDoubt';
import type { TransactionTools } from './tools';

type ListedTransaction = Pick<NewTransaction, 'address' | 'chain' | 'metadata'> & { request: OwnTransaction };

/**
 * Sends a transaction that is listed as pending from its signature on: a node may take most of a minute to answer, and
 * the app may be closed by then. Rejects only if the transaction was certainly not sent.
 */
export const sendListed = async (
  {
    createWalletClient,
    addPendingTransaction,
  }: Pick<TransactionTools, 'createWalletClient' | 'addPendingTransaction'>,
  { chain, request, ...record }: ListedTransaction,
) => {
  let nonce: number | undefined;
  const client = await createWalletClient(chain, ({ hash: txHash, ...signed }) => {
    nonce = signed.nonce;
    return addPendingTransaction({ ...record, ...signed, chain, request, txHash });
  });
  const sent = await unlessUnsent(client.sendTransaction({ ...request, account: client.account }));
  return { ...sent, nonce };
};
