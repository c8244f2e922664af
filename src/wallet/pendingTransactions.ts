import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import type { Address, Chain, Hex } from 'viem';
import { useWallet } from '@/account/Wallet';
import { flushPersistedCache, persistChanges } from '@/api/cache/PersistedCacheProvider';
import { useCachedData, useRetainedData } from '@/api/cache/useCachedData';
import type { SwapQuote } from '@/api/records/SwapQuote';
import type { SendMetadata } from '@/api/records/Wallet';
import { trackError } from '@/errors/trackError';
import { withTimeout } from '@/utilities/withTimeout';
import type { RequesterContext } from './adapter';
import { findChainDefinition } from './chains';
import type { OutsideTransaction } from './review/readRequest';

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

/** A transaction that the embedded wallet has signed and whose receipt hasn't been seen. */
export type PendingTransaction = {
  address: string;
  chain: Chain;
  txHash: string;
  request: { method: 'eth_sendTransaction'; params: [OutsideTransaction] } | OwnTransaction;
  /** When it was added, in milliseconds. */
  timestamp: number;
  metadata: { type: 'misc'; context: RequesterContext } | SendMetadata | { type: 'swap'; quote: SwapQuote };
  /** Absent from some that an earlier version stored. */
  nonce?: number;
};

export type NewTransaction = Omit<PendingTransaction, 'timestamp'> & { nonce: number };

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

/** Also for an addition: the same payment, signed again with the same nonce, has the same hash. */
const withoutHash = (entries: Entry[], txHash: string) => entries.filter(entry => entry.txHash !== txHash);

/** The payment waits for it, and so does each one after it. */
const longestWrite = 250;

/** Mounted once, at the root. A stuck transaction must stay listed while no screen shows it. */
export const useRetainPendingTransactions = () => {
  useRetainedData(key);
};

/** The operations alone, for callers that don't show the list. */
export const usePendingTransactionEdits = () => {
  const queryClient = useQueryClient();
  const { address: custodyAddress, getAddress } = useWallet();

  const removePendingTransaction = async (txHash: string) => {
    edit(queryClient, entries => withoutHash(entries, txHash));
    persistChanges(queryClient);
    return txHash;
  };

  return {
    /** Resolves to the undo once the transaction is stored, so that it is listed even if the app is closed now. */
    addPendingTransaction: async (added: NewTransaction): Promise<() => unknown> => {
      // After a sign-out the list is the next account's.
      if (getAddress() === custodyAddress) {
        const entry = toEntry({ ...added, timestamp: Date.now() });
        edit(queryClient, entries => [...withoutHash(entries, added.txHash), entry]);
        await withTimeout(longestWrite, flushPersistedCache(queryClient)).catch(trackError);
      }
      return () => removePendingTransaction(added.txHash);
    },
    /** Reads the list as it is now, also long after the caller's last render. */
    getPendingTransaction: (txHash: string) =>
      fromEntries(queryClient.getQueryData<Entry[]>(key)).find(entry => entry.txHash === txHash),
    removePendingTransaction,
  };
};

export const useWalletPendingTransactions = () => {
  const edits = usePendingTransactionEdits();
  const entries = useCachedData<Entry[]>(key);
  return { ...edits, pendingTransactions: fromEntries(entries) };
};
