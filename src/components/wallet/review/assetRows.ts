import type { StateChange, WalletPosition } from '@/api/records/Wallet';
import { formatDecimal } from '@/utilities/dollars';
import { formatNumPadValue, quantityToAmountText } from '@/wallet/amountText';
import { isSameAddress } from '@/wallet/hex';
import { isNative } from '@/wallet/positions';
import { type Effect, isUnlimited } from '@/wallet/review/effects';
import { ETHER_DECIMALS, formatTokenFloat } from '@/wallet/tokenAmounts';
import { assetLabel, getChainFromChainId, nativeSymbolOf } from './texts';

/** What a token's contract says of itself. A collectible has no decimals. */
export type Token = { symbol: string; decimals?: number };

/** By address, in lower case. */
export type Tokens = Record<string, Token>;

export type AssetRow = {
  kind: 'send' | 'receive' | 'allow' | 'end';
  /** Such as "Send". */
  verb: string;
  /** Such as "249 USDC". */
  asset: string;
  /** The whole address, as look-alikes are cheap, and the word that leads to it. */
  party?: { address: string; preposition: string };
  dollars?: string;
  pictureUrl?: string;
  /** The row with the highest comes first. */
  weight: number;
};

/** An effect and how much it matters: a page chooses how many its request has, and in what order. */
export type WeighedEffect = Effect & { weight: number };

/** A payment of dust mustn't come before an unlimited allowance. */
const weightOfLoss = (dollars: number) => (dollars >= 1 ? 2 + dollars : 1);

/** In dollars, for a holding without a price. It may be savings, and tokens that the person doesn't hold are none. */
const unknownValue = 10;

const weightOf = (effect: Effect, held?: WalletPosition) => {
  const { type, amount } = effect;
  if (!amount) return 0;
  const loss = held
    ? weightOfLoss((held.value || unknownValue) * Math.min(Number(amount) / Number(held.quantity.int), 1))
    : 0;
  return type === 'allowance' && isUnlimited(effect, true) ? Math.max(loss, 2) : loss;
};

export const weighEffects = (
  effects: Effect[],
  positions: readonly WalletPosition[],
  chainId: number,
): WeighedEffect[] => {
  const held = positions.filter(({ chain }) => chain === getChainFromChainId(chainId));
  return effects
    .map(effect => {
      const { token, owner } = effect;
      const position = held.find(
        ({ address }) => !owner && (token ? isSameAddress(address, token) : isNative({ address })),
      );
      return { ...effect, weight: weightOf(effect, position) };
    })
    .sort((a, b) => b.weight - a.weight);
};

const tokenOf = ({ token }: Effect, tokens: Tokens, chainId: number): Token | undefined =>
  token ? tokens[token.toLowerCase()] : { symbol: nativeSymbolOf(chainId), decimals: ETHER_DECIMALS };

/** A short amount has four decimals. Others are shown in full, so that nothing of them is hidden. */
const withFourDecimals = (amountText: string) =>
  /^\d{1,4}\.\d{1,4}$/.test(amountText) ? formatNumPadValue(Number(amountText).toFixed(4)) : undefined;

const formatUnits = (quantity: bigint, decimals: number) => {
  const text = quantityToAmountText(quantity, decimals);
  return withFourDecimals(text) ?? formatNumPadValue(text);
};

/** A collectible can have the id 0. */
const endsAllowance = ({ type, amount, isWholeCollection }: Effect, token?: Token) =>
  type === 'allowance' && amount === 0n && (isWholeCollection || token?.decimals !== undefined);

/**
 * Some tokens are collectibles at the same time. They take so small an amount for the id of one, and move a whole token.
 */
const mayBeId = ({ token, amount }: Effect, decimals: number) =>
  !!token && amount > 0n && amount * 10n ** 9n < 10n ** BigInt(decimals);

/**
 * Lending markets whose token is only what somebody has lent. Whoever may spend all of it may also take the collateral,
 * and borrow in the person's name.
 */
const lendingMarket = /^c\w+v3\b/;

const assetText = (effect: Effect, token?: Token) => {
  const { type, amount, copies, isWholeCollection } = effect;
  const name = token?.symbol ?? effect.token;
  const isUnlimitedAllowance = type === 'allowance' && isUnlimited(effect, token?.decimals !== undefined);
  if (copies !== undefined)
    return `${copies === 1n ? '' : `${formatNumPadValue(String(copies))} of `}${name} #${amount}`;
  if (endsAllowance(effect, token)) return `${name}`;
  if (isUnlimitedAllowance && token && lendingMarket.test(token.symbol)) return `everything in ${name}`;
  if (isWholeCollection) return token ? `all ${name}` : `everything in ${name}`;
  if (isUnlimitedAllowance) return `unlimited ${name}`;
  if (!token) return `${amount} units of ${name}`;
  if (token.decimals === undefined) return `${name} #${amount}`;
  const text = `${formatUnits(amount, token.decimals)} ${name}`;
  return mayBeId(effect, token.decimals) ? `${text} or #${amount}` : text;
};

const partyOf = (preposition: string, address?: string) => (address ? { preposition, address } : undefined);

const places = { signer: '', contract: ' of the called contract', signerElsewhere: ' on another network' };

const verbs = { borrow: 'Allow borrowing', vote: 'Allow voting with' };

const rowOf = (effect: WeighedEffect, token: Token | undefined, isOnlyPaid: boolean): AssetRow => {
  const { type, use, to, isWholeCollection, indirectlyOf, owner, weight } = effect;
  const place = owner ? ` of ${owner}` : places[indirectlyOf ?? 'signer'];
  if (type === 'call')
    return {
      kind: 'send',
      verb: 'Do',
      asset: `something unknown${place}`,
      party: partyOf('through', to),
      weight,
    };
  const asset = `${assetText(effect, token)}${place}`;
  if (type === 'transfer') {
    const isPriceOfCall = isOnlyPaid && !effect.token && !indirectlyOf;
    const party = isPriceOfCall ? undefined : partyOf('to', to);
    return { kind: 'send', verb: 'Send', asset, party, weight };
  }
  if (endsAllowance(effect, token))
    return { kind: 'end', verb: 'End the allowance for', asset, party: partyOf('of', to), weight };
  const isCollectible = isWholeCollection || (token && token.decimals === undefined);
  return {
    kind: 'allow',
    verb: use ? verbs[use] : isCollectible ? 'Allow moving' : 'Allow spending',
    asset,
    party: partyOf('by', to),
    weight,
  };
};

const dollarsOf = ({ usdPrice }: StateChange) =>
  Number(usdPrice) ? formatDecimal(Number(usdPrice)) : undefined;

const pictureOf = ({ assetMetadata }: StateChange) =>
  assetMetadata?.assetType === 'NFT' ? assetMetadata.assetLogoUrl : undefined;

const rowOfChange = (change: StateChange, chainId: number): AssetRow => {
  const { direction, value, assetMetadata } = change;
  const isIncoming = direction === 'IN';
  const amount = Number.parseFloat(String(value));
  const amountText = Number.isNaN(amount)
    ? 'Unknown'
    : (withFourDecimals(String(amount)) ?? formatTokenFloat(amount));
  return {
    kind: isIncoming ? 'receive' : 'send',
    verb: isIncoming ? 'Receive' : 'Send',
    asset: `${amountText} ${assetLabel(assetMetadata, chainId)}`,
    dollars: dollarsOf(change),
    pictureUrl: pictureOf(change),
    weight: isIncoming ? 0 : weightOfLoss(Number(change.usdPrice)),
  };
};

const collectible = 'NFT';

/** How the scan tells of a payment. It names every collectible alike. */
const scannedForm = ({ amount, copies }: Effect, token?: Token) => {
  if (copies !== undefined) return { label: collectible, value: Number(copies) };
  if (!token) return undefined;
  const { symbol, decimals } = token;
  return decimals === undefined
    ? { label: collectible, value: 1 }
    : { label: symbol, value: Number(quantityToAmountText(amount, decimals)) };
};

const kinds: AssetRow['kind'][] = ['send', 'allow', 'end', 'receive'];

/**
 * What the request says and whatever else leaves according to the scan, the weightiest first, then what arrives. A
 * payment that both know of is shown once.
 */
export const assetRows = ({
  effects,
  tokens,
  stateChanges = [],
  chainId,
  isCall,
  isPartial,
}: {
  effects: WeighedEffect[];
  tokens: Tokens;
  stateChanges?: StateChange[];
  chainId: number;
  /** The coins go to a contract that is called, and that is shown by itself. */
  isCall: boolean;
  /** The request may do more than the effects. */
  isPartial: boolean;
}) => {
  const outgoing = stateChanges.filter(({ direction }) => direction !== 'IN');
  const incoming = stateChanges.filter(({ direction }) => direction === 'IN');

  const takeMatch = (effect: Effect, token?: Token) => {
    const { type, indirectlyOf, owner } = effect;
    const scanned = scannedForm(effect, token);
    // The scan tells of the signer's own assets only, and of one network.
    if (type !== 'transfer' || places[indirectlyOf ?? 'signer'] || owner || !scanned) return undefined;
    // It may be another one that leaves, unless the request does nothing else.
    if (scanned.label === collectible && (isPartial || effects.length > 1)) return undefined;
    const index = outgoing.findIndex(
      change =>
        Number(change.value) === scanned.value && assetLabel(change.assetMetadata, chainId) === scanned.label,
    );
    return index === -1 ? undefined : outgoing.splice(index, 1)[0];
  };

  const isPaidCall = isCall && effects.some(({ token, indirectlyOf }) => !token && !indirectlyOf);
  // Another row's recipient would seem to get the coins.
  const isOnlyPaid = isPaidCall && effects.length === 1;
  const requested = effects.map(effect => {
    const token = tokenOf(effect, tokens, chainId);
    // A page's own token can be called like the coins that are paid along.
    const isDoubtful = isPaidCall && effect.token && token;
    const named = isDoubtful ? { ...token, symbol: `${token.symbol} (${effect.token})` } : token;
    const row = rowOf(effect, named, isOnlyPaid);
    const match = takeMatch(effect, token);
    if (!match) return row;
    const weight = Math.max(row.weight, weightOfLoss(Number(match.usdPrice)));
    return { ...row, weight, dollars: dollarsOf(match), pictureUrl: pictureOf(match) };
  });
  const others = [...outgoing, ...incoming].map(change => rowOfChange(change, chainId));
  return [...requested, ...others].sort(
    (a, b) => b.weight - a.weight || kinds.indexOf(a.kind) - kinds.indexOf(b.kind),
  );
};
