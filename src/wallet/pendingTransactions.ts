import type { Address, Chain, Hex } from 'viem';
import { useWallet } from '@/account/Wallet';
import { deserialize, serialize } from '@/api/cache/storedTexts';
import type { SwapQuote } from '@/api/records/SwapQuote';
import type { SendMetadata } from '@/api/records/Wallet';
import { pendingTransactionsKey as key, storage, useStoredString } from '@/storage/syncStorage';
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
  nonce: number;
  /** With its signature, unless it has been cancelled or is the requester's to send. */
  serialized?: Hex;
};

export type NewTransaction = Omit<PendingTransaction, 'timestamp'>;

/** A chain definition has functions, which can't be stored, so only its id is kept. */
type Entry = Omit<PendingTransaction, 'chain'> & { chainId: number };

const toEntry = ({ chain, request, ...fields }: PendingTransaction): Entry => ({
  ...fields,
  chainId: chain.id,
  request: 'method' in request ? request : { ...request, chain: undefined },
});

const fromEntries = (entries: Entry[]) =>
  entries.flatMap(({ chainId, ...fields }): PendingTransaction[] => {
    const chain = findChainDefinition(chainId);
    return chain ? [{ ...fields, chain }] : [];
  });

const parse = (stored: string | undefined): Entry[] => {
  try {
    return stored ? deserialize(stored) : [];
  } catch {
    return [];
  }
};

/** The new entry takes the place of one with its hash: the same payment, signed again with the same nonce, has that. */
const withEntry = (entries: Entry[], added: Entry) => {
  const isSame = ({ txHash }: Entry) => txHash === added.txHash;
  return entries.some(isSame) ? entries.map(entry => (isSame(entry) ? added : entry)) : [...entries, added];
};

/** Reads the stored list each time: another browser tab may have changed it. */
const readEntries = () => parse(storage.getString(key));

export const readPendingTransactions = () => fromEntries(readEntries());

const removePendingTransaction = async (txHash: string) => {
  storage.set(key, serialize(readEntries().filter(entry => entry.txHash !== txHash)));
  return txHash;
};

/** The operations alone, for callers that don't show the list. */
export const usePendingTransactionEdits = () => {
  const { address: custodyAddress, getAddress } = useWallet();
  return {
    /** Resolves to the undo. The transaction is listed even if the app is closed now. */
    addPendingTransaction: async (added: NewTransaction): Promise<() => unknown> => {
      // After a sign-out the list is the next account's.
      if (getAddress() === custodyAddress) {
        const entry = toEntry({ ...added, timestamp: Date.now() });
        storage.set(key, serialize(withEntry(readEntries(), entry)));
      }
      return () => removePendingTransaction(added.txHash);
    },
    /** Reads the list as it is now, also long after the caller's last render. */
    getPendingTransaction: (txHash: string) =>
      readPendingTransactions().find(entry => entry.txHash === txHash),
    removePendingTransaction,
  };
};

export const useWalletPendingTransactions = () => {
  const [stored] = useStoredString(key);
  return { ...usePendingTransactionEdits(), pendingTransactions: fromEntries(parse(stored)) };
};
