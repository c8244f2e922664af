export type SwapTokenRecord = {
  /** The zero address for a chain's own coin. */
  address: string;
  chainId: number;
  chain: string;
  symbol: string;
  name?: string;
  iconUrl?: string;
  /** 18 when absent. */
  decimals?: number;
  /** In dollars, for one whole token. */
  price?: number;
};

export type SwapParameters = {
  sellChainId: number;
  sellToken: string;
  sellAmount: string;
  buyChainId: number;
  buyToken: string;
  taker: string;
  gasless?: boolean;
};

/** Every amount of a quote is integer text in its token's smallest unit. */
export type SwapAmount = { token: SwapTokenRecord; amount: string };

export type SwapTransaction = {
  to: string;
  data: string;
  value: string;
  gas?: string;
  maxFeePerGas?: string;
  maxPriorityFeePerGas?: string;
};

/** EIP-712 typed data, plus `type` and `hash`, which are not signed. */
export type SwapPermit = {
  type: 'permit2' | (string & {});
  hash: string;
  domain: Record<string, unknown>;
  types: Record<string, { name: string; type: string }[]>;
  primaryType: string;
  message: Record<string, unknown>;
};

export type SwapStep = {
  type: 'transaction' | 'permit2';
  name: string;
  items: ({ type: 'transaction'; data: SwapTransaction } | { type: 'signature'; data: SwapPermit })[];
};

export type SuccessfulSwapQuote = {
  success: true;
  route: '0x-permit2' | '0x-gasless' | 'relay' | (string & {});
  price: {
    sell: SwapAmount;
    buy: SwapAmount & { minAmount?: string };
    fees?: Partial<Record<'app' | 'service' | 'gas' | 'relayGas', SwapAmount>>;
  };
  /** A quote has them; a price doesn't. */
  steps?: SwapStep[];
};

export type RefusedSwapQuote = {
  success: false;
  error: 'INSUFFICIENT_FUNDS' | 'AMOUNT_TOO_LOW' | 'SWAP_IMPACT_TOO_HIGH' | (string & {});
  message: string;
};

export type SwapQuote = SuccessfulSwapQuote | RefusedSwapQuote;
