import type { SuccessfulSwapQuote, SwapAmount } from '@/api/records/SwapQuote';
import { formatDecimal } from '@/utilities/dollars';
import { tokenQuantityToFloat } from '@/wallet/tokenAmounts';
import { decimalsOf, type Token } from './tokens';

export const parseTokenAmount = (token: Token, amount: string | undefined) =>
  amount ? tokenQuantityToFloat({ quantity: amount, decimals: decimalsOf(token) }) : 0;

const dollarsOf = (entry: SwapAmount | undefined) =>
  entry?.token?.price ? entry.token.price * parseTokenAmount(entry.token, entry.amount) : 0;

const slippageOf = ({ token, amount, minAmount }: SuccessfulSwapQuote['price']['buy']) => {
  const expected = parseTokenAmount(token, amount);
  const percent = ((expected - parseTokenAmount(token, minAmount)) / expected) * 100;
  return minAmount && expected > 0 && Number.isFinite(percent) ? percent : undefined;
};

/** Quantities are in whole tokens; values and fees are in dollars, and 0 without a price. */
export const swapFigures = ({ price: { sell, buy, fees } }: SuccessfulSwapQuote) => ({
  sellQuantity: parseTokenAmount(sell.token, sell.amount),
  buyQuantity: parseTokenAmount(buy.token, buy.amount),
  sellValue: dollarsOf(sell),
  buyValue: dollarsOf(buy),
  slippagePct: slippageOf(buy),
  fees:
    fees && [fees.app, fees.service, fees.gas, fees.relayGas].reduce((sum, fee) => sum + dollarsOf(fee), 0),
});

export const formatReviewQuantity = (quantity: number) => String(Number(quantity.toPrecision(5)));

export const formatFees = (dollars: number) => (dollars < 0.01 ? '< $0.01' : formatDecimal(dollars));
