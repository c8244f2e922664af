// Load this module with `await import`: its transaction parser would add 400 KB to the start-up scripts.
import type { Hex } from 'viem';
import { parseTransaction } from 'viem/utils';
import type { createQueue } from '@/utilities/createQueue';
import type { EthereumProvider } from '@/wallet/adapter';
import { toQuantity } from '@/wallet/hex';
import { findDoubt } from '@/wallet/transactions/inDoubt';
import { broadcast } from './broadcast';

/** The transactions that the wallet sends on one chain. */
export type ChainTransactions = {
  inTurn: ReturnType<typeof createQueue>;
  last?: { signed: Hex; nonce: number; time: number };
};

type Request = EthereumProvider['request'];

/** How long a node may not know what another one has taken, in milliseconds. */
const longestLag = 120_000;

const nonceOf = (signed: Hex) => parseTransaction(signed).nonce ?? 0;

/** Any rejection means that nothing was signed. */
const sendAgain = async (request: Request, signed: Hex) => {
  try {
    await broadcast(request, signed);
    return true;
  } catch (error) {
    // Without this cause: it would tell the caller that its own transaction may have been sent.
    if (findDoubt(error)) throw new Error('The transaction before this one has not reached the chain yet');
    return false;
  }
};

/**
 * Signs a transaction whose nonce is left to the wallet, which asks a node. One that hasn't heard of the last
 * transaction names the same nonce again, and the new transaction would replace that one.
 */
export const signNext = async (
  { last }: ChainTransactions,
  sign: (fields?: { nonce: Hex }) => Promise<Hex>,
  request: Request,
) => {
  const signed = await sign();
  if (!last || Date.now() - last.time > longestLag || nonceOf(signed) > last.nonce) return signed;
  const isTaken = await sendAgain(request, last.signed);
  return isTaken ? sign({ nonce: toQuantity(last.nonce + 1) }) : signed;
};

export const sendSigned = async (transactions: ChainTransactions, signed: Hex, request: Request) => {
  const nonce = nonceOf(signed);
  const remember = () => {
    if (nonce >= (transactions.last?.nonce ?? 0)) transactions.last = { signed, nonce, time: Date.now() };
  };
  try {
    const hash = await broadcast(request, signed);
    remember();
    return hash;
  } catch (error) {
    if (findDoubt(error)) remember();
    throw error;
  }
};
