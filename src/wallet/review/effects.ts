import type { Address } from 'viem';
import { isPlainRecord } from '@/utilities/records';
import { isAddress, isHex, isSameAddress } from '@/wallet/hex';
import { type Arguments, isKnownCall, readCall, unlimited } from './callForms';
import { isCall, type OutsideTransaction, type ReviewedRequest, transactionOf } from './readRequest';
import { readInteger, type SignedTypedData } from './signedTypedData';

/** What a request does to the signer's assets by its own words, whatever a simulation says. */
export type Effect = {
  /** Whoever has an allowance can take the asset later, without asking again. A call may do anything. */
  type: 'transfer' | 'allowance' | 'call';
  /** What an allowance is for, if not for taking the asset. */
  use?: 'borrow' | 'vote';
  /** Who receives the asset, or may take it. Absent for a contract that is only being created. */
  to?: Address;
  /** Absent for the chain's own coin. */
  token?: Address;
  /** In the token's smallest unit. It may be the id of a collectible instead: those calls look the same. */
  amount: bigint;
  /** How many of the collectible with this id, for those that exist more than once. */
  copies?: bigint;
  /** An allowance for all that the signer has in a contract, such as every collectible; an amount of 0 ends it. */
  isWholeCollection?: boolean;
  /**
   * Whose asset it is, if the called contract does this and not the signer. That contract may hold the signer's assets,
   * and a bridge reaches those that the signer has on another network.
   */
  indirectlyOf?: 'signer' | 'contract' | 'signerElsewhere';
  /** Whose asset it is, if it is somebody else's, who has allowed this. */
  owner?: Address;
};

/** What the app can read of a request. */
export type Reading = {
  effects: Effect[];
  /** The request may do more: it has a part that only its contract understands. */
  isPartial: boolean;
};

/** The largest amounts that the types of an allowance can hold. */
const limits = new Set([unlimited, 2n ** 160n - 1n]);

/** No token has this many units. */
const beyondAnySupply = 2n ** 128n;

/** A collectible's id can be huge as well, so any other huge amount is one only for what is known to be a token. */
export const isUnlimited = ({ amount }: Effect, isKnownToken: boolean) =>
  limits.has(amount) || (isKnownToken && amount >= beyondAnySupply);

type Call = { from: Address; to: Address; digits: string; isElsewhere?: boolean };

const toAddress = (word: bigint) => `0x${word.toString(16).padStart(40, '0')}` as Address;

const effectOf = (
  { to, spender, borrower, voter, owner, token, all, amount = all ?? unlimited, copies }: Arguments,
  call: Call,
  signer: Address,
): Effect => {
  const account = owner === undefined ? call.from : toAddress(owner);
  const isOfSigner = isSameAddress(account, signer);
  const party = to ?? spender ?? borrower ?? voter ?? 0n;
  return {
    type: to === undefined ? 'allowance' : 'transfer',
    ...(borrower !== undefined && { use: 'borrow' }),
    ...(voter !== undefined && { use: 'vote' }),
    to: toAddress(party),
    token: token === undefined ? call.to : toAddress(token),
    amount,
    ...(copies !== undefined && { copies }),
    ...((all ?? voter) !== undefined && { isWholeCollection: true }),
    ...(!isSameAddress(call.from, signer) && { indirectlyOf: isOfSigner ? 'signer' : 'contract' }),
    ...(call.isElsewhere && { indirectlyOf: 'signerElsewhere' }),
    ...(!isOfSigner && !isSameAddress(account, call.from) && { owner: account }),
  };
};

/** Nothing is lost by what the signer gets. Without a payee, the contract keeps it for whoever asks next. */
const payoutsOf = (
  { payee, token, amount }: Arguments,
  { to, isElsewhere }: Call,
  signer: Address,
): Effect[] => {
  const receiver = payee ? toAddress(payee) : to;
  if (isSameAddress(receiver, signer)) return [];
  const indirectlyOf = isElsewhere ? 'signerElsewhere' : 'contract';
  const payout = { type: 'transfer', to: receiver, indirectlyOf } as const;
  if (amount !== undefined) return [{ ...payout, token: to, amount }];
  const all = { ...payout, amount: unlimited, isWholeCollection: true };
  return [token === undefined ? all : { ...all, token: toAddress(token) }];
};

/** No scan sees what it takes there. */
const unknownElsewhere = (to: Address): Effect => ({
  type: 'call',
  to,
  amount: unlimited,
  indirectlyOf: 'signerElsewhere',
});

/** How deep an honest request nests its calls. In others they share their bytes, and may never end. */
const maxDepth = 8;
/** What the shortest call counts for, in hex digits. */
const leastLength = 64;

const readCalls = (from: Address, to: Address, data: string): Reading => {
  const effects: Effect[] = [];
  const pending: Call[] = [{ from, to, digits: data.slice(2).toLowerCase() }];
  let isPartial = false;
  let budget = data.length * maxDepth;
  for (const call of pending) {
    const { digits } = call;
    const found = readCall(digits) ?? [];
    if (!found.length) isPartial = true;
    for (const { call: inner, target, value, bridge, operation, refund, message, ...asset } of found) {
      if (message) isPartial = true;
      const isElsewhere = !!bridge || call.isElsewhere;
      // Most who use a bridge only move coins of their own.
      const isOwnMove = !!bridge && target !== undefined && isSameAddress(toAddress(target), from);
      if (value && target !== undefined && !isOwnMove)
        effects.push({
          type: 'transfer',
          to: toAddress(target),
          amount: value,
          indirectlyOf: isElsewhere ? 'signerElsewhere' : 'contract',
        });
      if (asset.payee !== undefined) {
        isPartial = true;
        effects.push(...payoutsOf(asset, call, from));
      } else if (!inner) effects.push(effectOf(asset, call, from));
      else if (operation || refund || !isKnownCall(digits, inner[0])) {
        isPartial = true;
        if (isElsewhere && inner[0] < inner[1])
          effects.push(unknownElsewhere(target === undefined ? call.to : toAddress(target)));
      } else {
        const next =
          target === undefined ? call : { from: bridge ? call.from : call.to, to: toAddress(target) };
        const innerDigits = digits.slice(...inner);
        budget -= Math.max(innerDigits.length, leastLength);
        // What has been read so far could hide the rest.
        if (budget < 0) return { effects: isElsewhere ? [unknownElsewhere(next.to)] : [], isPartial: true };
        pending.push({ from: next.from, to: next.to, digits: innerDigits, isElsewhere });
      }
    }
  }
  return { effects, isPartial };
};

const readTransaction = (transaction: OutsideTransaction): Reading => {
  const { from, to, data = '0x', value } = transaction;
  const amount = BigInt(value ?? 0);
  const payment: Effect[] = amount ? [{ type: 'transfer', to, amount }] : [];
  if (!to || !isCall(transaction)) return { effects: payment, isPartial: !to };
  const { effects, isPartial } = readCalls(from, to, data);
  // What becomes of the coins is up to the contract.
  return { effects: [...payment, ...effects], isPartial: isPartial || amount > 0n };
};

/** Empty when a field is missing or means something else. */
const readPermission = (
  kind: Pick<Effect, 'type' | 'use' | 'isWholeCollection'>,
  to: unknown,
  token: unknown,
  given: unknown,
): Effect[] => {
  const amount = typeof given === 'boolean' ? (given ? unlimited : 0n) : readInteger(given);
  return isAddress(to) && isAddress(token) && amount !== undefined ? [{ ...kind, to, token, amount }] : [];
};

/** Permissions are told by their fields, because forms with further fields have names of their own. */
const readPermissions = ({ primaryType, domain, message }: SignedTypedData): Effect[] => {
  const { spender, to, value, tokenId, allowed, delegatee } = message;
  const token = domain.verifyingContract;
  // First, since whoever uses such a permit may have chosen another of its fields, to pass for something else.
  const permitted = message.permitted ?? message.details;
  if (permitted !== undefined)
    return [permitted]
      .flat()
      .filter(isPlainRecord)
      .flatMap(part => readPermission({ type: 'allowance' }, spender, part.token, part.amount));
  if (primaryType.endsWith('WithAuthorization'))
    return readPermission({ type: 'transfer' }, to, token, value);
  if (delegatee !== undefined) {
    const kind =
      value === undefined ? ({ use: 'vote', isWholeCollection: true } as const) : { use: 'borrow' as const };
    return readPermission({ type: 'allowance', ...kind }, delegatee, token, value ?? true);
  }
  const operator = message.operator ?? message.manager ?? message.authorized;
  if (operator !== undefined) {
    const isAllowed = message.approved ?? message.isAllowed ?? message.isAuthorized;
    return readPermission({ type: 'allowance', isWholeCollection: true }, operator, token, isAllowed);
  }
  return readPermission({ type: 'allowance' }, spender, token, value ?? tokenId ?? allowed);
};

/** The types that do nothing else. What a permit's "witness" adds can be an order, or a claim on a whole deposit. */
const wholeTypes =
  /^(Permit(Single|ForAll|(Batch)?(TransferFrom)?)|Delegation(WithSig)?|\w*Authorization|ForwardRequest|MetaTransaction)$/;

const readTypedData = (signer: Address, typedData: SignedTypedData): Reading => {
  const { from, to = typedData.domain.verifyingContract, functionSignature, data } = typedData.message;
  // In this order: some forwarders let anybody add fields to a request, but run the `data`.
  const call = data ?? functionSignature;
  const isWhole = wholeTypes.test(typedData.primaryType);
  // Whoever has the signature can have the call made as if by the signer.
  if (isAddress(from) && isAddress(to) && isHex(call)) {
    const { effects, isPartial } = readCalls(signer, to, call);
    return { effects, isPartial: isPartial || !isWhole };
  }
  // Some permits for collectibles let anybody add a field, which could make them read like one of these.
  const isHarmless = ({ amount, use }: Effect) => !amount || use === 'vote';
  const effects = readPermissions(typedData).filter(effect => isWhole || !isHarmless(effect));
  return { effects, isPartial: !effects.length || !isWhole };
};

/** For a request that has more to it than a text. */
export const readEffects = (request: ReviewedRequest): Reading => {
  const transaction = transactionOf(request);
  if (transaction) return readTransaction(transaction);
  if (request.method !== 'eth_signTypedData_v4') return { effects: [], isPartial: true };
  const [signer, json] = request.params;
  return readTypedData(signer, JSON.parse(json));
};
