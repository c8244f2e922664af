/*
 * Turns token and holder records into what the wallet's token screens show: short lists, stat
 * tiles and number texts. The functions share no state. Quantities arrive as base-unit strings and
 * should pass through listedHolders before holderTexts formats them, since holderTexts hands them
 * straight to BigInt, which throws on a malformed string. A missing figure gives a tile without a
 * value instead of a zero.
 */
import type { SwapIntent } from '@/api/records/QuibEmbeds';
import { EIP7528_NATIVE_ASSET_ADDRESS, type TokenHolderInfo, type TokenInfo } from '@/api/records/TokenInfo';
import type { UserRecord } from '@/api/records/UserRecord';
import { formatShorthandNumber } from '@/utilities/numbers';
import { uniqueBy } from '@/utilities/uniqueBy';
import { findChainByKey } from '@/wallet/chains';
import { ETHER_DECIMALS } from '@/wallet/tokenAmounts';

export type Stat = { label: string; value?: string; color?: 'success' | 'danger' };
export type ListedHolder = TokenHolderInfo & { user: UserRecord };

const shownTokenCount = 3;
const maxMarketCapWithHolders = 1_000_000_000;
const compactUnits = ['', 'K', 'M', 'B', 'T', 'P', 'E'];

/**
 * Sorts a copy, since sort works in place and the input is readonly. A token without a market cap
 * counts as 0 and sinks to the end.
 */
export const largestTokens = (tokens: readonly TokenInfo[]) =>
  [...tokens].sort((a, b) => (b.marketCap ?? 0) - (a.marketCap ?? 0)).slice(0, shownTokenCount);

export const isNativeAsset = ({ ca }: TokenInfo) => ca === EIP7528_NATIVE_ASSET_ADDRESS;

export const overviewPlan = (token: TokenInfo, walletAddress: string | undefined) => {
  const chainId = findChainByKey(token.chain)?.id;
  const isNative = isNativeAsset(token);
  // An unknown chain key leaves chainId undefined, and then there is no intent.
  const swapIntent: SwapIntent | undefined =
    walletAddress && chainId && !isNative ? { buy: { address: token.ca, chainId } } : undefined;
  // A missing market cap counts as 0, so the holders are shown, as they are at exactly the limit.
  return { swapIntent, showsHolders: !isNative && (token.marketCap ?? 0) <= maxMarketCapWithHolders };
};

export const shortDollars = (dollars: number) => `$${formatShorthandNumber(dollars)}`;

const dollarStat = (label: string, dollars?: number): Stat => ({
  label,
  value: dollars ? shortDollars(dollars) : undefined,
});

const changeStat = (label: string, percent?: number): Stat => {
  // Zero and a missing change both leave the tile without value or colour.
  if (!percent) return { label };
  return percent > 0
    ? { label, value: `+${percent}%`, color: 'success' }
    : { label, value: `${percent}%`, color: 'danger' };
};

export const statTiles = ({ marketCap, liquidity, fdv, priceChangePct }: TokenInfo) => [
  dollarStat('MCAP', marketCap),
  dollarStat('Liquidity', liquidity),
  dollarStat('FDV', fdv),
  changeStat('6h change', priceChangePct?.h6),
];

export const compactAmount = (value: number, step = 0): string => {
  // Rounding comes before the test, so 999.999 becomes 1000 and moves on to 1K. Number drops
  // trailing zeros: 1500 ends as 1.5K, 1234567 as 1.23M.
  const rounded = Number(value.toFixed(2));
  if (rounded < 1000 || step === compactUnits.length - 1) return `${rounded}${compactUnits[step]}`;
  return compactAmount(value / 1000, step + 1);
};

const hasUser = (holder: TokenHolderInfo): holder is ListedHolder => !!holder.user;

/** Those with at least one whole token. */
export const listedHolders = (
  { decimals = ETHER_DECIMALS }: TokenInfo,
  holders: readonly TokenHolderInfo[] = [],
) =>
  uniqueBy(
    holders
      .filter(hasUser)
      .filter(({ quantity }) => /^\d+$/.test(quantity) && BigInt(quantity) >= 10n ** BigInt(decimals)),
    ({ address }) => address,
  );

export const holderTexts = (
  { decimals = ETHER_DECIMALS, totalSupply, priceUsd }: TokenInfo,
  quantity: string,
) => {
  // BigInt division drops the fraction: with 18 decimals, 2.9 tokens count as 2.
  const wholeTokens = Number(BigInt(quantity) / 10n ** BigInt(decimals));
  // 250 whole tokens of a supply of 1000 are 25%. A missing or zero supply gives 0, which hides
  // the share.
  const share = Number(totalSupply) ? (wholeTokens / Number(totalSupply)) * 100 : 0;
  const dollars = wholeTokens * Number(priceUsd);
  return {
    value: Number(priceUsd) ? `$${dollars < 1000 ? dollars.toFixed(2) : compactAmount(dollars)}` : undefined,
    amount: compactAmount(wholeTokens) + (share > 0.01 ? ` (${share.toFixed(2)}%)` : ''),
  };
};
