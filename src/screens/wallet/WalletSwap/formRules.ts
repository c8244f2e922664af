import type { SwapAmount, SwapParameters, SwapQuote } from '@/api/records/SwapQuote';
import type { WalletPosition } from '@/api/records/Wallet';
import { amountTextToQuantity, quantityToAmountText } from '@/wallet/amountText';
import { ZERO_ADDRESS } from '@/wallet/positions';
import { tokenQuantityPercentage, truncateTokenQuantityRoundUp } from '@/wallet/tokenAmounts';
import type { SwapFormState } from './swapState';
import { chainIdOf, decimalsOf, swapAddressOf } from './tokens';

export type SwapError = { error: string; message?: string };
type NativeBalance = { value: bigint; decimals: number; symbol: string };

type Choice = Pick<SwapFormState, 'sell' | 'buy' | 'sellAmount'>;

const shareDecimals = 6;

/** A share of a holding as amount text, cut to six decimals. */
export const shareOfBalance = (position: WalletPosition, percentage: number) => {
  const decimals = decimalsOf(position);
  const share = tokenQuantityPercentage({ quantity: position.quantity.int, percentage });
  const step = 10n ** BigInt(Math.max(decimals - shareDecimals, 0));
  return quantityToAmountText(share - (share % step), decimals);
};

/** What is left of a balance after each share of it, and after none. */
const remainders = [1, 0.75, 0.5, 0.25];

/** Whether a press of the same share sells this amount now, even if the earlier one and its gas have left the balance. */
export const isSameShare = (earlier: string, amount = '0') =>
  remainders.some(left => Math.abs(Number(amount) / Number(earlier) - left) < 0.005);

const sellQuantityOf = ({ sell, sellAmount }: Choice) =>
  sell ? amountTextToQuantity(sellAmount, decimalsOf(sell)) : 0n;

export const exceedsBalance = (choice: Choice) =>
  sellQuantityOf(choice) > BigInt(choice.sell?.quantity.int ?? 0);

export const swapParametersOf = (choice: Choice, taker: string): Partial<SwapParameters> => ({
  taker,
  sellChainId: choice.sell && chainIdOf(choice.sell),
  sellToken: choice.sell && swapAddressOf(choice.sell),
  buyChainId: choice.buy?.chainId,
  buyToken: choice.buy?.address,
  sellAmount: String(sellQuantityOf(choice)),
});

/** Set when the chain's own coin doesn't cover the fee, plus the amount if that coin is the one sold. */
export const fundsError = (
  sell: SwapAmount,
  fee: bigint,
  { value, decimals, symbol }: NativeBalance,
): SwapError | undefined => {
  const needed = fee + (sell.token.address === ZERO_ADDRESS ? BigInt(sell.amount) : 0n);
  if (value > 0n && value >= needed) return undefined;
  const missing =
    fee && needed > value && truncateTokenQuantityRoundUp({ quantity: needed - value, decimals });
  const more = missing ? `${quantityToAmountText(missing, decimals)} more` : 'more';
  return { error: 'INSUFFICIENT_FUNDS', message: `You need ${more} ${symbol} to swap` };
};

type Answers = { answer?: SwapQuote; balance?: NativeBalance; hasFailed: boolean };

export const swapErrorOf = ({ answer, balance, hasFailed }: Answers): SwapError | undefined => {
  if (answer && !answer.success) return answer;
  const shortfall =
    answer && balance && fundsError(answer.price.sell, BigInt(answer.price.fees?.gas?.amount ?? 0), balance);
  return shortfall ?? (hasFailed ? { error: 'UNKNOWN_ERROR' } : undefined);
};

export const formatError = ({ error, message }: SwapError) => {
  if (error === 'AMOUNT_TOO_LOW') return 'Swap amount is too small';
  return error === 'SWAP_IMPACT_TOO_HIGH' || error === 'INSUFFICIENT_FUNDS' ? message : 'No route found';
};

type FormStatus = {
  insufficientBalance: boolean;
  error?: SwapError;
  /** Both tokens and an amount are chosen. */
  isComplete: boolean;
  /** The price and the native balance are in. */
  isPriced: boolean;
};

export const formButton = ({ insufficientBalance, error, isComplete, isPriced }: FormStatus) => {
  if (insufficientBalance || error?.error === 'INSUFFICIENT_FUNDS')
    return { title: 'Insufficient Balance', disabled: true };
  if (error) return { title: 'Failed to fetch price', disabled: true };
  if (!isComplete) return { title: 'Enter amount', disabled: true };
  return isPriced ? { title: 'Review', disabled: false } : { title: 'Fetching price...', disabled: true };
};
