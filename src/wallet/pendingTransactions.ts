import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import type { Address, Chain, Hex } from 'viem';
import { useWallet } from '@/account/Wallet';
import { useCachedData, useRetainedData } from '@/api/cache/useCachedData';
import type { SwapQuote } from '@/api/records/SwapQuote';
import type { SendMetadata } from '@/api/records/Wallet';
import type { RequesterContext } from './adapter';
import { findChainDefinition } from './chains';
import type { OutsideTransaction } from './review/readRequest';
import type { EthereumRpc } from './rpc/createEthereumRpc';
import { useEthereumRpc } from './rpc/EthereumRpc';

/** What the app's own flows send. */
export type OwnTransaction = {
  to: Address;
  account?: Address;
  value?: bigint;
  data?: Hex;
  gas?: bigint;
  maxFeePerGas?: bigint;
  maxPriorityFeePerGas?: bigint;
  chain?: Chain;
};

/** A transaction that was handed to the embedded wallet and whose receipt hasn't been seen. */
export type PendingTransaction = {
  address: string;
  chain: Chain;
  txHash: string;
  request: { method: 'eth_sendTransaction'; params: [OutsideTransaction] } | OwnTransaction;
  /** When it was added, in milliseconds. */
  timestamp: number;
  metadata: { type: 'misc'; context: RequesterContext } | SendMetadata | { type: 'swap'; quote: SwapQuote };
  /** Absent when the node didn't know the transaction yet. */
  nonce?: number;
};

type NewTransaction = Omit<PendingTransaction, 'timestamp'>;

/** A chain definition doesn't survive the persisted cache, so only its id is kept. */
type Entry = Omit<PendingTransaction, 'chain'> & { chainId: number };

const key = ['pending-transactions'];

const edit = (queryClient: QueryClient, change: (entries: Entry[]) => Entry[]) =>
  queryClient.setQueryData<Entry[]>(key, (entries = []) => change(entries));

const toEntry = ({ chain, request, ...fields }: PendingTransaction): Entry => ({
  ...fields,
  chainId: chain.id,
  request: 'method' in request ? request : { ...request, chain: undefined },
});

const fromEntries = (entries: Entry[] = []) =>
  entries.flatMap(({ chainId, ...fields }): PendingTransaction[] => {
    const chain = findChainDefinition(chainId);
    return chain ? [{ ...fields, chain }] : [];
  });

/** Never rejects: the money is on its way, and a failure here would make the user pay again. */
const findNonce = async ({ getPublicClient }: EthereumRpc, { chain, txHash }: NewTransaction) => {
  try {
    const client = await getPublicClient({ chain });
    return (await client.getTransaction({ hash: txHash as Hex })).nonce;
  } catch {
    return undefined;
  }
};

/** Mounted once, at the root. A stuck transaction must stay listed while no screen shows it. */
export const useRetainPendingTransactions = () => {
  useRetainedData(key);
};

/** The operations alone, for callers that don't show the list. */
export const usePendingTransactionEdits = () => {
  const queryClient = useQueryClient();
  const rpc = useEthereumRpc();
  const { address: custodyAddress, getAddress } = useWallet();

  return {
    addPendingTransaction: async (added: NewTransaction) => {
      const nonce = added.nonce ?? (await findNonce(rpc, added));
      const transaction: PendingTransaction = { ...added, nonce, timestamp: Date.now() };
      // After a sign-out the list is the next account's.
      if (getAddress() === custodyAddress) edit(queryClient, entries => [...entries, toEntry(transaction)]);
      return transaction;
    },
    /** Reads the list as it is now, also long after the caller's last render. */
    getPendingTransaction: (txHash: string) =>
      fromEntries(queryClient.getQueryData<Entry[]>(key)).find(entry => entry.txHash === txHash),
    removePendingTransaction: async (txHash: string) => {
      edit(queryClient, entries => entries.filter(entry => entry.txHash !== txHash));
      return txHash;
    },
  };
};

export const useWalletPendingTransactions = () => {
  const edits = usePendingTransactionEdits();
  const entries = useCachedData<Entry[]>(key);
  return { ...edits, pendingTransactions: fromEntries(entries) };
};
