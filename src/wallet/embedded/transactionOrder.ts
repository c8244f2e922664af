// Load this module with `await import`: its transaction parser would add 400 KB to the start-up scripts.
import type { Hex } from 'viem';
import { keccak256, parseTransaction } from 'viem/utils';
import { trackError } from '@/errors/trackError';
import type { EthereumProvider, OnSigned } from '@/wallet/adapter';
import { toQuantity } from '@/wallet/hex';
import {
  findDoubt,
  HeldUpError,
  isWithin,
  longestLag,
  TransactionInDoubtError,
} from '@/wallet/transactions/inDoubt';
import { broadcast, lookUp } from './broadcast';

type SentTransaction = { signed: Hex; time: number };

type OwnTransaction = SentTransaction & { wasListed?: boolean; isOut?: boolean };

/** One of the stored list. What isn't a payment must not be sent again: its price may be out of date. */
export type ListedTransaction = SentTransaction & { isPayment: boolean };

/** The transactions that the wallet sends on one chain. */
export type ChainTransactions = {
  /** By nonce. Those that this run of the app has sent, whether they were listed then, and whether a node took them. */
  sent: Map<number, OwnTransaction>;
  /** Finds those of other tabs, and of before a restart, too. */
  findListed: (nonce: number) => ListedTransaction | undefined;
  /** All below it are known to be used. */
  firstUnused: () => number;
  wasSpedUp: (hash: Hex, signed: Hex) => boolean;
};

type Request = EthereumProvider['request'];

const isRecent = ({ time }: SentTransaction) => isWithin(time, longestLag);

const nonceOf = (signed: Hex) => parseTransaction(signed).nonce ?? 0;

/** Whether nodes have a transaction with some nonce. */
type NonceState = 'taken' | 'free' | 'in doubt';

const sendAgain = async (request: Request, signed: Hex): Promise<NonceState> => {
  try {
    await broadcast(request, signed, { isRepeat: true });
    return 'taken';
  } catch (error) {
    return findDoubt(error) ? 'in doubt' : 'free';
  }
};

/** A node that doesn't have the transaction may only lag behind. */
const lookFor = async (request: Request, signed: Hex): Promise<NonceState> =>
  (await lookUp(request, keccak256(signed))) === 'found' ? 'taken' : 'in doubt';

const isEqual = (a: Hex, b: Hex) => {
  const [first, second] = [parseTransaction(a), parseTransaction(b)];
  return first.to === second.to && first.value === second.value && first.data === second.data;
};

/**
 * Signs a transaction whose nonce is left to the wallet, which asks a node. One that hasn't heard of the latest
 * transactions names a nonce again that they have used, and the new transaction would replace them. Any rejection means
 * that nothing was signed.
 */
export const signNext = async (
  { sent, findListed, firstUnused }: Omit<ChainTransactions, 'wasSpedUp'>,
  sign: (fields?: { nonce: Hex }) => Promise<Hex>,
  request: Request,
) => {
  const signed = await sign();
  const counted = nonceOf(signed);

  /** Whether a transaction of the app has the nonce. */
  const isTaken = async (nonce: number) => {
    const own = sent.get(nonce);
    const listed = findListed(nonce);
    const earlier = own && isRecent(own) ? own : listed;
    if (!earlier) return false;
    // Forgotten or cancelled since, so it must not be sent again.
    if (earlier === own && own.wasListed && !listed)
      return own.isOut || (await lookFor(request, own.signed)) === 'taken';
    const isWanted = earlier === own || listed?.isPayment;
    const state = await (isWanted ? sendAgain : lookFor)(request, earlier.signed);
    if (state === 'taken') return true;
    // With one nonce, two equal payments could be one transaction, and would both seem paid.
    const isRepeated = listed?.isPayment && isEqual(listed.signed, signed);
    // Without a cause: it would tell the caller that its own transaction may have been sent.
    if (isRepeated || (state === 'in doubt' && isRecent(earlier))) throw new HeldUpError();
    return false;
  };

  let nonce = counted;
  // Asked each time: one of them may be mined meanwhile, and leave the list.
  while (nonce < firstUnused() || (await isTaken(nonce))) nonce += 1;
  return nonce === counted ? signed : sign({ nonce: toQuantity(nonce) });
};

/** The transaction goes out even if it couldn't be recorded. */
const noUndo = (error: unknown) => {
  trackError(error);
  return () => {};
};

/** Tells of a transaction that somebody else gets to send. */
export const handOver = async (signed: Hex, onSigned?: OnSigned) => {
  await onSigned?.({ hash: keccak256(signed), nonce: nonceOf(signed), serialized: signed }).catch(noUndo);
  return signed;
};

export const sendSigned = async (
  { sent, findListed, wasSpedUp }: Omit<ChainTransactions, 'firstUnused'>,
  signed: Hex,
  request: Request,
  onSigned: OnSigned = async () => () => {},
) => {
  const nonce = nonceOf(signed);
  const hash = keccak256(signed);
  const replaced = sent.get(nonce);
  const former = findListed(nonce)?.signed ?? replaced?.signed;
  // An equal one is an earlier try, and does what this one should.
  const rival = former && !isEqual(former, signed) ? keccak256(former) : undefined;
  // Before a node has it, so that nothing sends again what this one replaces.
  const own: OwnTransaction = { signed, time: Date.now() };
  sent.set(nonce, own);
  const undo = await onSigned({ hash, nonce, serialized: signed }).catch(noUndo);
  own.wasListed = findListed(nonce)?.signed === signed;
  const isReplaced = () => sent.get(nonce)?.signed !== signed || wasSpedUp(hash, signed);
  const isUnwanted = () => isReplaced() || (!!own.wasListed && !findListed(nonce));
  try {
    await broadcast(request, signed, { isUnwanted, rival });
    own.isOut = true;
    return hash;
  } catch (error) {
    if (findDoubt(error)) throw error;
    // Refused because of its replacement, which may be the same payment with a higher fee.
    if (isReplaced()) throw new TransactionInDoubtError({ hash, nonce }, { cause: error });
    if (replaced) sent.set(nonce, replaced);
    else sent.delete(nonce);
    undo();
    throw error;
  }
};
