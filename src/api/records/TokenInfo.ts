import type { SwapIntent } from './QuibEmbeds';
import type { UserRecord } from './UserRecord';
import type { NumberOrText } from './Wallet';

/** The `ca` of a chain's own coin. */
export const EIP7528_NATIVE_ASSET_ADDRESS = '0xEeeeeEeeeEeEeeEeEeEeeEEEeeeeEeeeeeeeEEeE';

export type TokenInfo = {
  ticker: string;
  name: string;
  /** A chain key, such as "base". */
  chain: string;
  /** The contract address. */
  ca: string;
  /** The main trading pair. */
  pair: string;
  imageUrl?: string;
  /** 18 when absent. */
  decimals?: number;
  /** In whole tokens. */
  totalSupply?: string;
  marketCap?: number;
  fdv?: number;
  liquidity?: number;
  priceUsd?: NumberOrText;
  priceChangePct?: { h6?: number; h24?: number };
  holderCount?: number;
  creator?: { user?: UserRecord };
  swapIntent?: SwapIntent;
};

/** A coin listed on an outside price site. It has a page in the app when `chain` and `ca` are present. */
export type CoinInfo = { ticker: string; url: string; imageUrl?: string; chain?: string; ca?: string };

/** `quantity` is in the token's smallest unit. */
export type TokenHolderInfo = { address: string; quantity: string; user?: UserRecord };
