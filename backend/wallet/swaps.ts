/*
 * Answers the app's requests for swap prices, executable quotes and the tokens that can be
 * swapped. A price or quote request goes through planTrade, which checks the amount, the balance
 * and the size and gives either a refusal or a Trade. priceOf turns the Trade into the amounts to
 * show, and stepsOf adds what the taker must sign and send. A sale within one chain yields a
 * permit and a swap, or the swap alone for a coin; a sale between chains yields a deposit, with an
 * approval before it where the allowance is short. No quote is stored here, so each request is
 * worked out afresh.
 */
import { randomBytes } from 'node:crypto';
import {
  type Address,
  encodeFunctionData,
  erc20Abi,
  hashTypedData,
  parseGwei,
  parseUnits,
  toHex,
} from 'viem';
import type {
  RefusedSwapQuote,
  SuccessfulSwapQuote,
  SwapParameters,
  SwapQuote,
  SwapStep,
  SwapTokenRecord,
  SwapTransaction,
} from '@/api/records/SwapQuote';
import type { Context } from '../core/backend';
import { found, type Handlers, HttpError } from '../core/handler';
import { type Asset, assets, chainKeyOf, coinOf, dollarsOf, findAsset, isCoin } from './assets';
import { type Chain, nowInSeconds } from './chains/chain';
import { exchange, exchangeAbi, permit2 } from './chains/contracts';
import { chainOf } from './chains/network';
import { requireAddress } from './wallets';

type Trade = { chain: Chain; taker: Address; sold: Asset; amount: bigint; bought: Asset; proceeds: bigint };

/** In hundredths of a percent. */
const appFee = 85n;
const slippage = 100n;
const swapGas = 160_000n;
const quoteLifetime = 1800;
const minDollars = 0.01;
/** The share of a pool that one trade may take. */
const maxImpact = 0.05;

/**
 * The typed data of EIP-712. The hash covers the names and the order of these fields, so a change
 * here yields signatures that no longer fit.
 */
const permitTypes = {
  PermitTransferFrom: [
    { name: 'permitted', type: 'TokenPermissions' },
    { name: 'spender', type: 'address' },
    { name: 'nonce', type: 'uint256' },
    { name: 'deadline', type: 'uint256' },
  ],
  TokenPermissions: [
    { name: 'token', type: 'address' },
    { name: 'amount', type: 'uint256' },
  ],
};

const swapTokenRecord = (asset: Asset): SwapTokenRecord => {
  const { address, chainId, symbol, name, iconUrl, decimals, price } = asset;
  return { address, chainId, chain: chainKeyOf(chainId), symbol, name, iconUrl, decimals, price };
};

const refuse = (error: string, message: string): RefusedSwapQuote => ({ success: false, error, message });

/**
 * Rounds down, as BigInt division does: 85 basis points of 10,000,000 are 85,000.
 */
const shareOf = (units: bigint, basisPoints: bigint) => (units * basisPoints) / 10_000n;

/**
 * Each price is scaled by the decimals of the other asset, and the multiplication comes before the
 * division to lose as little as possible. At prices of 1 and 2000, 10,000,000 units with 6
 * decimals become 10^7 * 10^30 / (2 * 10^21) = 5 * 10^15 units with 18 decimals, or 0.005.
 */
const convert = (units: bigint, sold: Asset, bought: Asset) => {
  const scaled = (asset: Asset, other: Asset) =>
    parseUnits(String(asset.price), 12) * 10n ** BigInt(other.decimals ?? 18);
  return (units * scaled(sold, bought)) / scaled(bought, sold);
};

const planTrade = async (context: Context, swap: SwapParameters): Promise<Trade | RefusedSwapQuote> => {
  // Digits alone: BigInt would also take an empty string or hexadecimal. Zero passes here and is
  // refused further down as too small.
  if (!/^\d+$/.test(swap.sellAmount)) throw new HttpError(400, 'invalid_amount');
  const taker = requireAddress(swap.taker);
  const amount = BigInt(swap.sellAmount);
  const sold = findAsset(swap.sellChainId, swap.sellToken);
  const bought = findAsset(swap.buyChainId, swap.buyToken);
  // A missing price and a price of zero both end here; a zero would make convert divide by zero.
  if (!sold?.price || !bought?.price || sold === bought)
    return refuse('NO_ROUTE', 'These tokens cannot be swapped.');

  const chain = await chainOf(context, sold.chainId);
  if (amount > (await chain.inTurn(() => chain.balanceOf(taker, sold.address))))
    return refuse('INSUFFICIENT_FUNDS', `You don't have enough ${sold.symbol}.`);
  const dollars = dollarsOf(sold, amount) ?? 0;
  if (dollars < minDollars) return refuse('AMOUNT_TOO_LOW', 'This amount is too small to swap.');
  // Either side can stop the trade, and an asset without a market has no limit. A pool of 20,000
  // dollars takes trades of up to 1,000.
  if ([sold, bought].some(({ market }) => market && dollars > market.liquidity * maxImpact))
    return refuse('SWAP_IMPACT_TOO_HIGH', 'This swap would move the price too much.');
  return {
    chain,
    taker,
    sold,
    amount,
    bought,
    proceeds: convert(amount - shareOf(amount, appFee), sold, bought),
  };
};

const isRelayed = ({ sold, bought }: Trade) => sold.chainId !== bought.chainId;

const priceOf = async (trade: Trade): Promise<SuccessfulSwapQuote> => {
  // The slippage is taken off the proceeds for minAmount: 1,000,000 units bought promise at least
  // 990,000.
  const { chain, sold, amount, bought, proceeds } = trade;
  const side = (asset: Asset, units: bigint) => ({ token: swapTokenRecord(asset), amount: String(units) });
  return {
    success: true,
    route: isRelayed(trade) ? 'relay' : '0x-permit2',
    price: {
      sell: side(sold, amount),
      buy: { ...side(bought, proceeds), minAmount: String(proceeds - shareOf(proceeds, slippage)) },
      fees: {
        app: side(sold, shareOf(amount, appFee)),
        gas: side(found(coinOf(chain.id), 'chain'), swapGas * (await chain.client.getGasPrice())),
      },
    },
  };
};

const transactionStep = (name: string, data: SwapTransaction): SwapStep => ({
  type: 'transaction',
  name,
  items: [{ type: 'transaction', data }],
});

const permitStep = ({ sold, amount }: Trade, nonce: bigint, deadline: bigint): SwapStep => {
  const permit = {
    domain: { name: 'Permit2', chainId: sold.chainId, verifyingContract: permit2 },
    types: permitTypes,
    primaryType: 'PermitTransferFrom',
    message: {
      permitted: { token: sold.address, amount: String(amount) },
      spender: exchange,
      nonce: String(nonce),
      deadline: String(deadline),
    },
  } as const;
  const data = { type: 'permit2', hash: hashTypedData(permit), ...permit };
  return { type: 'permit2', name: 'permit', items: [{ type: 'signature', data }] };
};

const stepsOf = async (trade: Trade): Promise<SwapStep[]> => {
  const { chain, taker, sold, amount, bought, proceeds } = trade;
  // One nonce and one deadline go into both the permit and the swap call, so that the two belong
  // together. Sixteen random bytes fit well within a uint256.
  const nonce = BigInt(toHex(randomBytes(16)));
  const deadline = BigInt(nowInSeconds() + quoteLifetime);
  const swap = {
    to: exchange,
    data: encodeFunctionData({
      abi: exchangeAbi,
      functionName: 'swap',
      args: [sold.address, amount, BigInt(bought.chainId), bought.address, proceeds, nonce, deadline],
    }),
    value: String(isCoin(sold) ? amount : 0),
    gas: String(swapGas),
  };
  if (!isRelayed(trade))
    return [...(isCoin(sold) ? [] : [permitStep(trade, nonce, deadline)]), transactionStep('swap', swap)];

  const fees = { maxFeePerGas: String(parseGwei('2.2')), maxPriorityFeePerGas: String(parseGwei('1')) };
  const deposit = transactionStep('deposit', { ...swap, ...fees });
  const token = { address: sold.address, abi: erc20Abi };
  const readAllowance = () =>
    chain.client.readContract({ ...token, functionName: 'allowance', args: [taker, exchange] });
  // The coin is sent as value and has no contract to ask, so the allowance is read for tokens
  // alone.
  if (isCoin(sold) || (await chain.inTurn(readAllowance)) >= amount) return [deposit];
  const approval = encodeFunctionData({ ...token, functionName: 'approve', args: [exchange, amount] });
  return [transactionStep('approve', { to: sold.address, data: approval, value: '0', ...fees }), deposit];
};

const quoteOf = async (trade: Trade): Promise<SwapQuote> => ({
  ...(await priceOf(trade)),
  steps: await stepsOf(trade),
});

export const swapHandlers: Handlers = {
  getSwapPrice: async context => {
    const trade = await planTrade(context, context.input);
    return { result: { price: 'error' in trade ? trade : await priceOf(trade) } };
  },

  getSwapQuote: async context => {
    const trade = await planTrade(context, context.input);
    return { result: { quote: 'error' in trade ? trade : await quoteOf(trade) } };
  },

  getSwapToken: ({ input }) => ({
    result: { token: swapTokenRecord(found(findAsset(input.chainId, input.address), 'token')) },
  }),

  getSwapTokens: ({ input: { q = '', chainId } }) => {
    const text = q.trim().toLowerCase();
    // Without a chainId each asset is compared with its own and passes. An empty text is contained
    // in every name, so it filters nothing out.
    const tokens = assets
      .filter(asset => asset.price && asset.chainId === (chainId ?? asset.chainId))
      .filter(
        ({ symbol, name, address }) => address === text || `${symbol} ${name}`.toLowerCase().includes(text),
      );
    return { result: { tokens: tokens.map(swapTokenRecord) } };
  },
};
