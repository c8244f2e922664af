import type { Address } from 'viem';
import { isPlainRecord } from '@/utilities/records';
import { isAddress, isHex, isSameAddress } from '@/wallet/hex';
import { ZERO_ADDRESS } from '@/wallet/positions';
import { type Arguments, type Kind, readCall, unlimited } from './callForms';
import { isCall, type OutsideTransaction, type ReviewedRequest, transactionOf } from './readRequest';
import { readInteger, type SignedTypedData } from './signedTypedData';

/** What a request does by its own words. */
export type Effect = {
  /**
   * A right to take an amount of the asset, to move all that there is in its contract, to borrow it or to vote with it can
   * be used at any time, without asking again. A call does something that neither the app nor a scan can tell.
   */
  type: 'transfer' | 'allowance' | 'operator' | 'borrow' | 'vote' | 'call';
  /** Absent for the contract that a payment goes along to, which is shown by itself. */
  to?: Address;
  /** Absent for the chain's own coin. */
  token?: Address;
  /** In the token's smallest unit. It may be the id of a collectible instead: those calls look the same. */
  amount: bigint;
  /** How many of the collectible with this id, for those that exist more than once. */
  copies?: bigint;
  /** Whose asset it is, if not the signer's. */
  owner?: Address;
  isOnOtherNetwork?: boolean;
};

/** What the app can read of a request. */
export type Reading = {
  effects: Effect[];
  /** The signer does more that the app can't read. Of a transaction, a scan tells what. */
  isPartial: boolean;
};

/** The largest amounts that the types of an allowance can hold. */
const limits = new Set([unlimited, 2n ** 160n - 1n]);

/** No token has this many units. */
const beyondAnySupply = 2n ** 128n;

/** A collectible's id can be huge as well, so any other huge amount is one only for what is known to be a token. */
export const isUnlimited = ({ amount }: Effect, isKnownToken: boolean) =>
  limits.has(amount) || (isKnownToken && amount >= beyondAnySupply);

type Call = { from: Address; to: Address; digits: string };

const toAddress = (word: bigint) => `0x${word.toString(16).padStart(40, '0')}` as Address;

const effectOf = (
  kind: Exclude<Kind, 'calls' | 'bridge'>,
  { to = 0n, owner, token, amount = unlimited, copies }: Arguments,
  call: Call,
  signer: Address,
): Effect => {
  const payer = kind === 'payout' ? call.to : call.from;
  const holder = owner === undefined ? payer : toAddress(owner);
  return {
    type: kind === 'payout' ? 'transfer' : kind,
    to: toAddress(to),
    token: token === undefined ? call.to : toAddress(token),
    amount,
    copies,
    owner: isSameAddress(holder, signer) ? undefined : holder,
  };
};

const unknownThrough = (to: Address): Effect => ({ type: 'call', to, amount: unlimited });

/** How deep an honest request nests its calls. In others they share their bytes, and may never end. */
const maxDepth = 8;

/** Without what the signer gets, be it assets or a right, such as to vote with one's own tokens. */
const lossesOf = (signer: Address, effects: Effect[]) => {
  const isGain = ({ type, to }: Effect) => type !== 'call' && isSameAddress(to, signer);
  // An exchange pays to nobody what it then turns into coins, and pays to the signer.
  const isPaidOut = effects.some(effect => effect.owner && isGain(effect));
  return effects.filter(
    effect => !isGain(effect) && !(isPaidOut && effect.owner && effect.to === ZERO_ADDRESS),
  );
};

/** What a call of the signer does, to which the `coins` are paid. */
const readCalls = (signer: Address, to: Address, data: string, coins = 0n): Reading => {
  const effects: Effect[] = [];
  const pending: Call[] = [{ from: signer, to, digits: data.slice(2).toLowerCase() }];
  let isPartial = false;
  let budget = data.length * maxDepth;
  let unspent = coins;

  for (const call of pending) {
    const { kind, all = [] } = readCall(call.digits) ?? {};
    if (!all.length) {
      if (isSameAddress(call.from, signer)) isPartial = true;
      else effects.push(unknownThrough(call.to));
    }
    for (const part of all) {
      if (kind !== 'calls' && kind !== 'bridge') {
        if (kind) effects.push(effectOf(kind, part, call, signer));
        continue;
      }
      const digits = call.digits.slice(...(part.call ?? [0, 0]));
      budget -= digits.length;
      // What has been read so far could hide the rest.
      if (budget < 0) return { effects: [unknownThrough(to)], isPartial: true };
      const isOnOtherNetwork = kind === 'bridge' || undefined;
      const next =
        part.to === undefined ? { ...call, digits } : { from: call.to, to: toAddress(part.to), digits };

      const paid = part.amount ?? (part.call ? 0n : unlimited);
      // The signer's coins are passed on first, and are listed already.
      const passedOn = paid < unspent ? paid : unspent;
      unspent -= passedOn;
      const amount = paid - passedOn;
      const owner = isOnOtherNetwork ? undefined : call.to;
      if (amount) effects.push({ type: 'transfer', to: next.to, amount, owner, isOnOtherNetwork });

      if (isOnOtherNetwork ? digits : part.operation || part.refund)
        effects.push({ ...unknownThrough(next.to), isOnOtherNetwork });
      else if (digits) pending.push(next);
    }
  }
  const losses = lossesOf(signer, effects);
  return { effects: losses, isPartial: isPartial || !losses.length };
};

const readTransaction = (transaction: OutsideTransaction): Reading => {
  const { from, to, data = '0x', value } = transaction;
  const amount = BigInt(value ?? 0);
  if (!to || !isCall(transaction))
    return { effects: amount ? [{ type: 'transfer', to, amount }] : [], isPartial: !to };
  const reading = readCalls(from, to, data, amount);
  if (!amount) return reading;
  // Another effect's recipient would seem to get the coins.
  const payment: Effect = { type: 'transfer', amount, ...(reading.effects.length > 0 && { to }) };
  return { effects: [payment, ...reading.effects], isPartial: true };
};

/** Empty when a field is missing or means something else. */
const readPermission = (type: Effect['type'], to: unknown, token: unknown, given: unknown): Effect[] => {
  const amount = typeof given === 'boolean' ? (given ? unlimited : 0n) : readInteger(given);
  return isAddress(to) && isAddress(token) && amount !== undefined ? [{ type, to, token, amount }] : [];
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
      .flatMap(part => readPermission('allowance', spender, part.token, part.amount));
  if (primaryType.endsWith('WithAuthorization')) return readPermission('transfer', to, token, value);
  if (delegatee !== undefined)
    return readPermission(value === undefined ? 'vote' : 'borrow', delegatee, token, value ?? true);
  const operator = message.operator ?? message.manager ?? message.authorized;
  if (operator !== undefined) {
    const isAllowed = message.approved ?? message.isAllowed ?? message.isAuthorized;
    return readPermission('operator', operator, token, isAllowed);
  }
  return readPermission('allowance', spender, token, value ?? tokenId ?? allowed);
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
  const isHarmless = ({ amount, type }: Effect) => !amount || type === 'vote';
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
