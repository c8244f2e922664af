import { keccak_256 } from '@noble/hashes/sha3';
import { bytesToHex } from '@noble/hashes/utils';
import type { Address } from 'viem';
import { isPlainRecord } from '@/utilities/records';
import { isAddress, isHex, isSameAddress } from '@/wallet/hex';
import { type OutsideTransaction, type ReviewedRequest, transactionOf } from './readRequest';
import { readInteger, type SignedTypedData } from './signedTypedData';

/** What a request does to the signer's assets by its own words, whatever a simulation says. */
export type Effect = {
  /** Whoever has an allowance can take the asset later, without asking again. */
  type: 'transfer' | 'allowance';
  /** Who receives the asset, or may take it. Absent for a contract that is only being created. */
  to?: Address;
  /** Absent for the chain's own coin. */
  token?: Address;
  /** In the token's smallest unit. It may be the id of a collectible instead: those calls look the same. */
  amount: bigint;
  /** An allowance for every collectible of a contract; an amount of 0 ends it. */
  isWholeCollection?: boolean;
};

const unlimited = 2n ** 256n - 1n;

/** The largest amounts that the types of an allowance can hold. */
const limits = new Set([unlimited, 2n ** 160n - 1n]);

/** No token has this many units. */
const beyondAnySupply = 2n ** 128n;

/** A collectible's id can be huge as well, so any other huge amount is one only for what is known to be a token. */
export const isUnlimited = ({ amount }: Effect, isKnownToken: boolean) =>
  limits.has(amount) || (isKnownToken && amount >= beyondAnySupply);

/** In hex digits. */
const selectorLength = 8;
const wordLength = 64;

/** Where a call has what: the positions of its 32-byte words. */
type Layout = {
  type: Effect['type'];
  to: number;
  amount: number;
  /** Whose assets they are; otherwise the caller's. */
  owner?: number;
  /** Otherwise the contract that is called. */
  token?: number;
  /** The amount is yes or no, for everything or nothing. */
  isFlag?: boolean;
  /** The word leads to a list of amounts. */
  isList?: boolean;
  isWholeCollection?: boolean;
};

const transfer: Layout = { type: 'transfer', to: 0, amount: 1 };
const transferFrom: Layout = { type: 'transfer', owner: 0, to: 1, amount: 2 };
const approve: Layout = { type: 'allowance', to: 0, amount: 1 };

/** A batch is a list of calls that a contract makes to itself for the same caller; its word leads to the list. */
const functions: Record<string, Layout | { batch: number }> = {
  'transfer(address,uint256)': transfer,
  'transferAndCall(address,uint256)': transfer,
  'transferAndCall(address,uint256,bytes)': transfer,
  'send(address,uint256,bytes)': transfer,
  'transferFrom(address,address,uint256)': transferFrom,
  'safeTransferFrom(address,address,uint256)': transferFrom,
  'safeTransferFrom(address,address,uint256,bytes)': transferFrom,
  'safeTransferFrom(address,address,uint256,uint256,bytes)': transferFrom,
  'safeBatchTransferFrom(address,address,uint256[],uint256[],bytes)': { ...transferFrom, isList: true },
  'approve(address,uint256)': approve,
  'approveAndCall(address,uint256)': approve,
  'approveAndCall(address,uint256,bytes)': approve,
  'authorizeOperator(address)': { type: 'allowance', to: 0, amount: 0, isFlag: true },
  'increaseAllowance(address,uint256)': approve,
  'increaseApproval(address,uint256)': approve,
  'setApprovalForAll(address,bool)': { ...approve, isFlag: true, isWholeCollection: true },
  'permit(address,address,uint256,uint256,uint8,bytes32,bytes32)': { ...transferFrom, type: 'allowance' },
  'permit(address,address,uint256,uint256,bool,uint8,bytes32,bytes32)': {
    ...transferFrom,
    type: 'allowance',
    amount: 4,
    isFlag: true,
  },
  // Those of the contract that keeps allowances for many tokens.
  'approve(address,address,uint160,uint48)': { type: 'allowance', token: 0, to: 1, amount: 2 },
  'permit(address,((address,uint160,uint48,uint48),address,uint256),bytes)': {
    type: 'allowance',
    owner: 0,
    token: 1,
    amount: 2,
    to: 5,
  },
  'transferFrom(address,address,uint160,address)': { ...transferFrom, token: 3 },
  'multicall(bytes[])': { batch: 0 },
  'multicall(uint256,bytes[])': { batch: 1 },
  'multicall(bytes32,bytes[])': { batch: 1 },
};

let functionsBySelector: Map<string, Layout | { batch: number }> | undefined;

const findFunction = (digits: string) => {
  functionsBySelector ??= new Map(
    Object.entries(functions).map(([signature, found]) => [
      bytesToHex(keccak_256(signature)).slice(0, selectorLength),
      found,
    ]),
  );
  return functionsBySelector.get(digits.slice(0, selectorLength));
};

/** Like a contract's, a read beyond the end gives zeros, and whatever follows the last argument is ignored. */
const wordAt = (digits: string, start: number) =>
  BigInt(`0x${digits.slice(start, start + wordLength).padEnd(wordLength, '0')}`);

const addressAt = (digits: string, start: number) =>
  `0x${wordAt(digits, start).toString(16).padStart(40, '0').slice(-40)}` as Address;

/** A number of bytes, in hex digits. */
const lengthAt = (digits: string, start: number) => Number(wordAt(digits, start)) * 2;

/** Where the elements of a list begin. */
const elementsOf = (args: string, listWord: number) => {
  const list = lengthAt(args, listWord * wordLength);
  const first = list + wordLength;
  const count = Math.min(Number(wordAt(args, list)), (args.length - first) / wordLength);
  return Array.from({ length: Math.max(Math.floor(count), 0) }, (_, index) => first + index * wordLength);
};

const readCall = (args: string, layout: Layout, call: { from: Address; to?: Address }): Effect[] => {
  const addressOf = (word: number) => addressAt(args, word * wordLength);
  const { type, to, owner, token, amount, isFlag, isList, isWholeCollection } = layout;
  if (owner !== undefined && !isSameAddress(addressOf(owner), call.from)) return [];
  return (isList ? elementsOf(args, amount) : [amount * wordLength]).map(start => {
    const given = wordAt(args, start);
    return {
      type,
      to: addressOf(to),
      token: token === undefined ? call.to : addressOf(token),
      amount: isFlag && given ? unlimited : given,
      ...(isWholeCollection && { isWholeCollection }),
    };
  });
};

/** The elements of a `bytes[]`, without their "0x". */
const readBatch = (args: string, listWord: number) =>
  elementsOf(args, listWord).map((start, _, [first = 0]) => {
    const element = first + lengthAt(args, start);
    return args.slice(element + wordLength, element + wordLength + lengthAt(args, element));
  });

/** A batch can contain itself many times over. Only calls that are known count, or others would hide them. */
const maxCalls = 200;

const effectsOfCall = ({ from, to, data = '0x' }: OutsideTransaction) => {
  const effects: Effect[] = [];
  const pending = [data.slice(2).toLowerCase()];
  for (const digits of pending) {
    const found = findFunction(digits);
    const args = digits.slice(selectorLength);
    if (!found) continue;
    if ('batch' in found) {
      const known = readBatch(args, found.batch).filter(findFunction);
      pending.push(...known.slice(0, maxCalls - pending.length));
    } else effects.push(...readCall(args, found, { from, to }));
  }
  return effects;
};

const effectsOfTransaction = (transaction: OutsideTransaction): Effect[] => {
  const { to, value } = transaction;
  const amount = BigInt(value ?? 0);
  const payment: Effect[] = amount ? [{ type: 'transfer', to, amount }] : [];
  return [...payment, ...(to ? effectsOfCall(transaction) : [])];
};

/** Undefined when a field is missing or means something else. */
const readEffect = (type: Effect['type'], to: unknown, token: unknown, given: unknown): Effect[] => {
  const amount = typeof given === 'boolean' ? (given ? unlimited : 0n) : readInteger(given);
  return isAddress(to) && isAddress(token) && amount !== undefined ? [{ type, to, token, amount }] : [];
};

/** Permits are told by their fields, because forms with further fields have names of their own. */
const effectsOfTypedData = ({ primaryType, domain, message }: SignedTypedData): Effect[] => {
  const { spender, to, value, tokenId, allowed, from, functionSignature } = message;
  // Whoever has the signature can have the contract called as if by the signer.
  if (isAddress(from) && isHex(functionSignature))
    return effectsOfCall({ from, to: domain.verifyingContract, data: functionSignature });
  if (primaryType.endsWith('WithAuthorization'))
    return readEffect('transfer', to, domain.verifyingContract, value);
  const permitted = message.permitted ?? message.details;
  if (permitted === undefined)
    return readEffect('allowance', spender, domain.verifyingContract, value ?? tokenId ?? allowed);
  return [permitted]
    .flat()
    .filter(isPlainRecord)
    .flatMap(({ token, amount }) => readEffect('allowance', spender, token, amount));
};

const readEffects = (request: ReviewedRequest) => {
  const transaction = transactionOf(request);
  if (transaction) return effectsOfTransaction(transaction);
  return request.method === 'eth_signTypedData_v4' ? effectsOfTypedData(JSON.parse(request.params[1])) : [];
};

/**
 * Empty for what moves and permits nothing, and for calls that only their contract understands. Those without an amount
 * come last: a page could put any number of them before the one that matters.
 */
export const effectsOf = (request: ReviewedRequest): Effect[] =>
  readEffects(request).sort((a, b) => Number(!a.amount) - Number(!b.amount));
