import type { StateChange, WalletPosition } from '@/api/records/Wallet';
import { formatDecimal } from '@/utilities/dollars';
import { formatNumPadValue, quantityToAmountText } from '@/wallet/amountText';
import { isSameAddress } from '@/wallet/hex';
import { isNative } from '@/wallet/positions';
import { type Effect, isUnlimited, type Reading } from '@/wallet/review/effects';
import { ETHER_DECIMALS, formatTokenFloat } from '@/wallet/tokenAmounts';
import { assetLabel, getChainFromChainId, nativeSymbolOf } from './texts';

/** What a token's contract says of itself. A collectible has no decimals. */
export type Token = { symbol: string; decimals?: number };

/** By address, in lower case. Undefined while it is read, and null if that fails. */
export type Tokens = Record<string, Token | null | undefined>;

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
  /** In dollars. The row with the highest comes first: a page chooses how many there are, and in what order. */
  risk: number;
};

/**
 * What to list beside the changes that a scan has found: rights, and what others than the signer pay. The signer's own
 * transfers stand in for a scan that knows of none.
 */
export const unlistedEffects = ({ effects }: Reading, stateChanges: StateChange[]) => {
  const hasOutgoing = stateChanges.some(({ direction }) => direction !== 'IN');
  return effects.filter(
    ({ type, owner, isOnOtherNetwork }) => type !== 'transfer' || owner || isOnOtherNetwork || !hasOutgoing,
  );
};

/** In dollars, for a holding without a price. It may be savings, and tokens that the person doesn't hold are none. */
const unknownValue = 10;

const riskOf = (effect: Effect, positions: readonly WalletPosition[], chainId: number) => {
  const { type, token, amount, owner } = effect;
  const held = positions.find(
    ({ chain, address }) =>
      !owner &&
      chain === getChainFromChainId(chainId) &&
      (token ? isSameAddress(address, token) : isNative({ address })),
  );
  const loss = held
    ? (held.value || unknownValue) * Math.min(Number(amount) / Number(held.quantity.int), 1)
    : 0;
  // It comes before a payment of dust, whatever it is for.
  return type !== 'transfer' && isUnlimited(effect, true) ? Math.max(loss, 1) : loss;
};

/** A short amount has four decimals. Others are shown in full, so that nothing of them is hidden. */
const withFourDecimals = (amountText: string) =>
  /^\d{1,4}\.\d{1,4}$/.test(amountText) ? formatNumPadValue(Number(amountText).toFixed(4)) : undefined;

const formatUnits = (quantity: bigint, decimals: number) => {
  const text = quantityToAmountText(quantity, decimals);
  return withFourDecimals(text) ?? formatNumPadValue(text);
};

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

const assetText = (effect: Effect, token?: Token | null) => {
  const { type, amount, copies } = effect;
  const name = token?.symbol ?? effect.token;
  if (copies !== undefined)
    return `${copies === 1n ? '' : `${formatNumPadValue(String(copies))} of `}${name} #${amount}`;
  if (isUnlimited(effect, token?.decimals !== undefined)) {
    const isOfAmounts = type === 'allowance' || type === 'borrow';
    if (token ? lendingMarket.test(token.symbol) : !isOfAmounts) return `everything in ${name}`;
    return `${isOfAmounts ? 'unlimited' : 'all'} ${name}`;
  }
  if (!token) return `${amount} units of ${name}`;
  if (token.decimals === undefined) return `${name} #${amount}`;
  const text = `${formatUnits(amount, token.decimals)} ${name}`;
  return mayBeId(effect, token.decimals) ? `${text} or #${amount}` : text;
};

const verbs = {
  allowance: 'Allow spending',
  operator: 'Allow moving',
  borrow: 'Allow borrowing',
  vote: 'Allow voting with',
};

type Words = [kind: AssetRow['kind'], verb: string, asset: string, preposition: string];

const wordsOf = (effect: Effect, token?: Token | null): Words => {
  const { type, amount } = effect;
  if (type === 'call') return ['send', 'Do', 'something unknown', 'through'];
  const asset = assetText(effect, token);
  if (type === 'transfer') return ['send', 'Send', asset, 'to'];
  const isCollectible = !!token && token.decimals === undefined;
  // A collectible can have the id 0.
  if (!amount && (type === 'operator' || (token && !isCollectible)))
    return ['end', 'End the allowance for', token?.symbol ?? `${effect.token}`, 'of'];
  return ['allow', verbs[type === 'allowance' && isCollectible ? 'operator' : type], asset, 'by'];
};

const placeOf = ({ owner, isOnOtherNetwork }: Effect, called?: string) => {
  if (isOnOtherNetwork) return ' on another network';
  if (!owner) return '';
  return isSameAddress(owner, called) ? ' of the called contract' : ` of ${owner}`;
};

const rowOfChange = (
  { direction, value, usdPrice, assetMetadata }: StateChange,
  chainId: number,
  receiver?: string,
): AssetRow => {
  const isReceived = direction === 'IN';
  const amount = Number.parseFloat(String(value));
  const amountText = Number.isNaN(amount)
    ? 'Unknown'
    : (withFourDecimals(String(amount)) ?? formatTokenFloat(amount));
  const dollars = Number(usdPrice) || 0;
  return {
    kind: isReceived ? 'receive' : 'send',
    verb: isReceived ? 'Receive' : 'Send',
    asset: `${amountText} ${assetLabel(assetMetadata, chainId)}`,
    party: !isReceived && receiver ? { preposition: 'to', address: receiver } : undefined,
    dollars: dollars ? formatDecimal(dollars) : undefined,
    pictureUrl: assetMetadata?.assetType === 'NFT' ? assetMetadata.assetLogoUrl : undefined,
    risk: isReceived ? 0 : dollars,
  };
};

const kinds: AssetRow['kind'][] = ['send', 'allow', 'end', 'receive'];

/** What leaves and arrives, and who may take something, the riskiest first. */
export const assetRows = ({
  reading,
  stateChanges,
  tokens,
  positions,
  chainId,
  called,
}: {
  reading: Reading;
  stateChanges: StateChange[];
  tokens: Tokens;
  positions: readonly WalletPosition[];
  chainId: number;
  /** The contract that a transaction calls. */
  called?: string;
}) => {
  const [first, second] = reading.effects;
  const isPlainTransfer = first?.type === 'transfer' && !second && !reading.isPartial;
  const unlisted = unlistedEffects(reading, stateChanges).flatMap((effect): AssetRow[] => {
    const token = effect.token
      ? tokens[effect.token.toLowerCase()]
      : { symbol: nativeSymbolOf(chainId), decimals: ETHER_DECIMALS };
    // In its smallest unit, the amount would be another one.
    if (token === undefined) return [];
    const [kind, verb, asset, preposition] = wordsOf(effect, token);
    return [
      {
        kind,
        verb,
        asset: asset + placeOf(effect, called),
        party: effect.to && { preposition, address: effect.to },
        risk: riskOf(effect, positions, chainId),
      },
    ];
  });
  const listed = stateChanges.map(change =>
    rowOfChange(change, chainId, isPlainTransfer ? first.to : undefined),
  );
  return [...unlisted, ...listed].sort(
    (a, b) => b.risk - a.risk || kinds.indexOf(a.kind) - kinds.indexOf(b.kind),
  );
};
