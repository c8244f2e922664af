// Load this module with `await import`: its transaction parser would add 400 KB to the start-up scripts.
import type { Hex } from 'viem';
import { keccak256, parseTransaction } from 'viem/utils';
import { trackError } from '@/errors/trackError';
import type { createQueue } from '@/utilities/createQueue';
import type { EthereumProvider, OnSigned } from '@/wallet/adapter';
import { toQuantity } from '@/wallet/hex';
import { findDoubt, TransactionInDoubtError } from '@/wallet/transactions/inDoubt';
import { broadcast } from './broadcast';

/** The transactions that the wallet sends on one chain. */
export type ChainTransactions = {
  inTurn: ReturnType<typeof createQueue>;
  /** By nonce. */
  sent: Map<number, { signed: Hex; time: number }>;
};

type Request = EthereumProvider['request'];

/** How long a node may not know what another one has taken, in milliseconds. */
const longestLag = 120_000;

const nonceOf = (signed: Hex) => parseTransaction(signed).nonce ?? 0;

/** Resolves to whether the nonce is taken. Any rejection means that nothing was signed. */
const sendAgain = async (request: Request, signed: Hex) => {
  try {
    await broadcast(request, signed, { isRepeat: true });
    return true;
  } catch (error) {
    // Without this cause: it would tell the caller that its own transaction may have been sent.
    if (findDoubt(error)) throw new Error('The transaction before this one has not reached the chain yet');
    return false;
  }
};

/**
 * Signs a transaction whose nonce is left to the wallet, which asks a node. One that hasn't heard of the latest
 * transactions names a nonce again that they have used, and the new transaction would replace them.
 */
export const signNext = async (
  { sent }: ChainTransactions,
  sign: (fields?: { nonce: Hex }) => Promise<Hex>,
  request: Request,
) => {
  const signed = await sign();
  const counted = nonceOf(signed);
  let nonce = counted;
  for (let earlier = sent.get(nonce); earlier; earlier = sent.get(nonce)) {
    if (Date.now() - earlier.time > longestLag || !(await sendAgain(request, earlier.signed))) break;
    nonce += 1;
  }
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
  { sent }: ChainTransactions,
  signed: Hex,
  request: Request,
  onSigned: OnSigned = async () => () => {},
) => {
  const nonce = nonceOf(signed);
  const hash = keccak256(signed);
  const replaced = sent.get(nonce);
  // Before a node has it, so that nothing sends again what this one replaces.
  sent.set(nonce, { signed, time: Date.now() });
  const undo = await onSigned({ hash, nonce, serialized: signed }).catch(noUndo);
  try {
    return await broadcast(request, signed);
  } catch (error) {
    if (findDoubt(error)) throw error;
    // Refused because of its replacement, which may be the same payment with a higher fee.
    if (sent.get(nonce)?.signed !== signed)
      throw new TransactionInDoubtError({ hash, nonce }, { cause: error });
    if (replaced) sent.set(nonce, replaced);
    else sent.delete(nonce);
    undo();
    throw error;
  }
};
