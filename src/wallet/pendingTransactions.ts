import { AppState } from 'react-native';
import type { Address, Chain, Hex } from 'viem';
import { useWallet } from '@/account/Wallet';
import { deserialize, serialize } from '@/api/cache/storedTexts';
import type { SwapQuote } from '@/api/records/SwapQuote';
import type { SendMetadata } from '@/api/records/Wallet';
import { pendingTransactionsKey as key, storage, useStoredString } from '@/storage/syncStorage';
import { createStore, useStore } from '@/utilities/store';
import type { RequesterContext } from './adapter';
import { findChainDefinition } from './chains';
import { isSameAddress } from './hex';
import type { OutsideTransaction } from './review/readRequest';
import { isWithin, longestLag } from './transactions/inDoubt';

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
  metadata:
    | { type: 'misc'; context: RequesterContext }
    | SendMetadata
    | { type: 'swap'; quote: SwapQuote }
    /** What a swap needs first. */
    | { type: 'approve'; quote: SwapQuote };
  nonce: number;
  /** With its signature, unless it is the requester's to send. After a speed-up, that one's. */
  serialized?: Hex;
  isCancelled?: boolean;
};

export type NewTransaction = Omit<PendingTransaction, 'timestamp'>;

/**
 * A chain definition has functions, which can't be stored, so only its id is kept. An entry that has left the list stays
 * for a while, because a node that lags behind may name its nonce once more.
 */
type Entry = Omit<PendingTransaction, 'chain'> & {
  chainId: number;
  settledAt?: number;
  /** The custody address of the account. The entry stays here for its next sign-in, and no other account sees it. */
  owner?: string;
};

/**
 * "settled": its nonce is used, by this one or another. "cancelled": the person has asked to cancel it. "handed over": the
 * requester has it, and may send it at any time. "sent": by the wallet, which may have to send it again.
 */
export const stateOf = ({
  settledAt,
  isCancelled,
  serialized,
}: Pick<Entry, 'settledAt' | 'isCancelled' | 'serialized'>) => {
  if (settledAt) return 'settled';
  if (isCancelled) return 'cancelled';
  return serialized ? 'sent' : 'handed over';
};

const toEntry = ({ chain, request, ...fields }: PendingTransaction): Entry => ({
  ...fields,
  chainId: chain.id,
  request: 'method' in request ? request : { ...request, chain: undefined },
});

const fromEntries = (entries: Entry[]) =>
  entries.flatMap((entry): PendingTransaction[] => {
    const { chainId, settledAt, owner, ...fields } = entry;
    const chain = findChainDefinition(chainId);
    return chain && stateOf(entry) !== 'settled' ? [{ ...fields, chain }] : [];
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

/** What a full storage has no room for. Those last until the app restarts. */
const unstored = createStore<{ entries: Entry[] }>({ entries: [] });

/** Reads the stored list each time: another browser tab may have changed it. */
const readEntries = () => [...parse(storage.getString(key)), ...unstored.get().entries];

const useEntries = () => {
  const [stored] = useStoredString(key);
  return [...parse(stored), ...useStore(unstored).entries];
};

const writeEntries = (entries: Entry[]) => {
  const hashes = parse(storage.getString(key)).map(({ txHash }) => txHash);
  const isOld = ({ txHash }: Entry) => hashes.includes(txHash);
  const all = serialize(entries);
  storage.set(key, all);
  const isFull = storage.getString(key) !== all;
  // What has left the list must leave the storage too.
  if (isFull) storage.set(key, serialize(entries.filter(isOld)));
  unstored.update({ entries: isFull ? entries.filter(entry => !isOld(entry)) : [] });
};

const ownedBy = (owner: string | undefined, entries: Entry[]) =>
  fromEntries(entries.filter(entry => entry.owner === owner));

export const readPendingTransactions = (owner: string | undefined) => ownedBy(owner, readEntries());

/** Whoever has waited for longer may have paid in another way. */
const longestDelay = 3_600_000;

/** A swap may only outlast a short loss of the connection: its price is soon out of date. */
const longestDelayOf = (metadata: PendingTransaction['metadata']) => {
  if (metadata.type === 'send') return longestDelay;
  // Whoever orders the same again after a restart is told that it's paid.
  return metadata.type === 'misc' && !metadata.context.order ? 0 : longestLag;
};

/** Whether the same bytes may go out again. */
export const isStillWanted = ({ metadata, isCancelled, timestamp }: PendingTransaction) =>
  !isCancelled && isWithin(timestamp, longestDelayOf(metadata));

/** In milliseconds. After that, the same order is meant as a new one. */
export const longestOrder = 86_400_000;

export const isRecentOrder = ({ timestamp }: Pick<Entry, 'timestamp'>) => isWithin(timestamp, longestOrder);

const orderOf = (entry: Entry) =>
  entry.metadata.type === 'misc' && !entry.isCancelled && isRecentOrder(entry)
    ? entry.metadata.context.order
    : undefined;

/** The transaction that pays an order, if whoever asked for it hasn't heard of that yet. It may have left the list. */
export const findOrdered = (order: string) => readEntries().find(entry => orderOf(entry) === order);

/** The same order is a new one from now on. */
export const forgetOrder = (order: string) => {
  const entries = readEntries();
  for (const entry of entries)
    if (entry.metadata.type === 'misc' && orderOf(entry) === order) entry.metadata.context.order = undefined;
  writeEntries(entries);
};

type Sender = { address: string; chainId: number };

/** A wallet's transactions on one chain go out one after another. */
export const transactionTurn = ({ address, chainId }: Sender) =>
  `transactions of ${address.toLowerCase()} on ${chainId}`;

const entriesOf = ({ address, chainId }: Sender, entries = readEntries()) =>
  entries.filter(entry => entry.chainId === chainId && isSameAddress(entry.address, address));

/** None once the latest has settled: the others can't go through any more. */
const findLatest = (sender: Sender, nonce: number, entries?: Entry[]) => {
  const latest = entriesOf(sender, entries).findLast(entry => entry.nonce === nonce);
  return latest && fromEntries([latest])[0];
};

export const isNoncePending = (sender: Sender, nonce: Hex | undefined) =>
  nonce !== undefined && !!findLatest(sender, Number(nonce));

const effectOf = ({ to, data, value }: OutsideTransaction) => JSON.stringify([to, data, value]);

/**
 * Whether an outside party has had an equal transaction sent that may still be mined, even if it was cancelled, or that it
 * hasn't heard of. One that was sent before a restart stays listed until the person opens the wallet's activity, so an old
 * one doesn't count.
 */
export const isRequestPending = (sender: Sender, transaction: OutsideTransaction) =>
  entriesOf(sender).some(
    entry =>
      'method' in entry.request &&
      (stateOf(entry) !== 'settled' || orderOf(entry) !== undefined) &&
      isRecentOrder(entry) &&
      effectOf(entry.request.params[0]) === effectOf(transaction),
  );

/** The pending transaction whose place another one with this nonce would take. */
export const useReplacedTransaction = (sender: Sender, nonce: Hex | undefined) => {
  const entries = useEntries();
  return nonce === undefined ? undefined : findLatest(sender, Number(nonce), entries);
};

/** Whether no later transaction has the nonce. Only one of them can go through, and a cancellation would end all. */
export const isLatest = ({ address, chain, nonce, txHash }: PendingTransaction) =>
  findLatest({ address, chainId: chain.id }, nonce)?.txHash === txHash;

/** The latest transaction that was signed with a nonce, unless it has been cancelled. */
export const findListedTransaction = (sender: Sender, nonce: number) => {
  const found = findLatest(sender, nonce);
  if (!found?.serialized || stateOf(found) !== 'sent') return undefined;
  const isWanted = isStillWanted(found);
  const isPayment = isWanted && found.metadata.type === 'send';
  return { signed: found.serialized, time: found.timestamp, isWanted, isPayment };
};

/** Whether the person has asked to cancel a transaction, even if it went through. */
export const wasCancelled = (txHash: string) =>
  readEntries().some(entry => entry.txHash === txHash && entry.isCancelled);

/** Whether a transaction has been signed anew with a higher fee, perhaps in another tab, and even if it went through. */
export const wasSpedUp = (txHash: Hex, signed: Hex) =>
  readEntries().some(entry => entry.txHash === txHash && entry.serialized && entry.serialized !== signed);

const hasJustSettled = ({ settledAt = 0 }: Entry) => Date.now() - settledAt < longestLag;

/** The first nonce that no transaction of the list has used lately. */
export const firstUnusedNonce = (sender: Sender) =>
  Math.max(0, ...entriesOf(sender).map(entry => (hasJustSettled(entry) ? entry.nonce + 1 : 0)));

/**
 * For a transaction whose nonce may be free. Whoever has cancelled it was shown only this one of that nonce, so those
 * whose place it had taken must not go out after all.
 */
export const forgetPendingTransaction = async (txHash: string) => {
  const entries = readEntries();
  const index = entries.findIndex(entry => entry.txHash === txHash);
  const forgotten = entries[index];
  const former = forgotten?.isCancelled ? entriesOf(forgotten, entries.slice(0, index)) : [];
  const isOver = (entry: Entry) =>
    entry === forgotten || (former.includes(entry) && entry.nonce === forgotten?.nonce);
  writeEntries(entries.filter(entry => !isOver(entry)));
};

const settle = async (txHash: string) => {
  const entries = readEntries().map(entry =>
    entry.txHash === txHash ? { ...entry, settledAt: Date.now() } : entry,
  );
  const isNeeded = (entry: Entry) =>
    stateOf(entry) !== 'settled' || hasJustSettled(entry) || orderOf(entry) !== undefined;
  writeEntries(entries.filter(isNeeded));
  // A full storage only takes a shorter list.
  if (readEntries().some(entry => entry.txHash === txHash && stateOf(entry) !== 'settled'))
    await forgetPendingTransaction(txHash);
};

/**
 * For a transaction whose nonce is used. In the background it waits for the app to be back in front: the system may end
 * the app before, and nobody would have seen what came of a payment.
 */
const removePendingTransaction = async (txHash: string) => {
  if (AppState.currentState === 'background') {
    const subscription = AppState.addEventListener('change', state => {
      if (state !== 'active') return;
      subscription.remove();
      void settle(txHash);
    });
  } else await settle(txHash);
  return txHash;
};

/** The operations alone, for callers that don't show the list. */
export const usePendingTransactionEdits = () => {
  const { address: owner } = useWallet();
  return {
    /** Resolves to the undo. The transaction is listed even if the app is closed now. */
    addPendingTransaction: async (added: NewTransaction): Promise<() => unknown> => {
      const entry = { ...toEntry({ ...added, timestamp: Date.now() }), owner };
      writeEntries(withEntry(readEntries(), entry));
      return () => forgetPendingTransaction(added.txHash);
    },
    /** Reads the list as it is now, also long after the caller's last render. */
    getPendingTransaction: (txHash: string) =>
      readPendingTransactions(owner).find(entry => entry.txHash === txHash),
    removePendingTransaction,
  };
};

export const useWalletPendingTransactions = () => {
  const { address } = useWallet();
  return { ...usePendingTransactionEdits(), pendingTransactions: ownedBy(address, useEntries()) };
};
