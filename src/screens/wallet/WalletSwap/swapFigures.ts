import type { SuccessfulSwapQuote, SwapAmount } from '@/api/records/SwapQuote';
import { formatDecimal } from '@/utilities/dollars';
import { quantityToAmountText } from '@/wallet/amountText';
import { formatTokenQuantity, tokenQuantityToFloat } from '@/wallet/tokenAmounts';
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

/** Rounded to five digits, but never to less than whole tokens. */
const roundedText = (quantity: number) =>
  String(Number(quantity.toPrecision(Math.max(5, String(Math.trunc(quantity)).length))));

/**
 * Amounts are texts in whole tokens: what is sold in full, and what is bought rounded. Values and fees are
 * in dollars, and 0 without a price.
 */
export const swapFigures = ({ price: { sell, buy, fees } }: SuccessfulSwapQuote) => ({
  sellAmount: quantityToAmountText(sell.amount, decimalsOf(sell.token)),
  buyAmount: roundedText(parseTokenAmount(buy.token, buy.amount)),
  sellValue: dollarsOf(sell),
  buyValue: dollarsOf(buy),
  slippagePct: slippageOf(buy),
  fees:
    fees &&
    [fees.app, fees.service, fees.gas, fees.relayGas]
      .map(dollarsOf)
      // A negative one would hide the others.
      .filter(dollars => dollars > 0)
      .reduce((sum, dollars) => sum + dollars, 0),
});

export const formatFees = (dollars: number) => (dollars < 0.01 ? '< $0.01' : formatDecimal(dollars));

/** In dollars. While the price of a chain's own coin is unknown, the fee for gas alone, in coins. */
export const feesText = (quote: SuccessfulSwapQuote) => {
  const gas = quote.price.fees?.gas;
  if (gas && !gas.token.price)
    return `${formatTokenQuantity({ quantity: gas.amount, decimals: decimalsOf(gas.token), strategy: 'round' })} ${gas.token.symbol}`;
  const { fees } = swapFigures(quote);
  return fees ? formatFees(fees) : undefined;
};
