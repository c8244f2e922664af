import type { Address, Hex } from 'viem';
import { type FeeEstimate, type Fees, largest } from '@/wallet/fees/estimateGas';

type Quantity = bigint | number | string | null;

type Fields = {
  from?: string;
  to?: string | null;
  data?: string;
  type?: string;
} & { [Name in 'value' | 'gas' | 'nonce' | 'gasPrice' | 'maxFeePerGas' | 'maxPriorityFeePerGas']?: Quantity };

type Prices = { gasPrice?: bigint; maxFeePerGas?: bigint; maxPriorityFeePerGas?: bigint };

export type NormalizedTransaction = Prices & {
  from?: Address;
  to?: Address;
  value?: bigint;
  data?: Hex;
  gas?: bigint;
  nonce?: number;
};

/** Without `gas`, the wallet estimates it. */
export type ReplacementFees = { gas?: bigint } & (
  | { gasPrice: bigint }
  | { maxFeePerGas: bigint; maxPriorityFeePerGas: bigint }
);

const transferGas = 21_000n;

const integerOf = (quantity: Quantity | undefined) =>
  quantity === undefined || quantity === null || quantity === '' ? undefined : BigInt(quantity);

const hasCallData = ({ data }: NormalizedTransaction) => !!data && data !== '0x';

const pricesOf = ({ gasPrice, maxFeePerGas, maxPriorityFeePerGas }: Fields): Prices =>
  // A page may name both.
  integerOf(maxFeePerGas ?? maxPriorityFeePerGas) === undefined
    ? { gasPrice: integerOf(gasPrice) }
    : { maxFeePerGas: integerOf(maxFeePerGas), maxPriorityFeePerGas: integerOf(maxPriorityFeePerGas) };

/** One shape for a mini app's request, the app's own request and a signed transaction. */
export const normalizeTransaction = (
  request: Fields | { method: string; params: [Fields] },
): NormalizedTransaction => {
  const fields = 'method' in request ? request.params[0] : request;
  const nonce = integerOf(fields.nonce);
  const transaction: NormalizedTransaction = {
    from: fields.from as Address | undefined,
    to: (fields.to ?? undefined) as Address | undefined,
    value: integerOf(fields.value),
    data: fields.data as Hex | undefined,
    gas: integerOf(fields.gas),
    nonce: nonce === undefined ? undefined : Number(nonce),
    ...pricesOf(fields),
  };
  return 'method' in request ? transaction : { ...transaction, gas: gasLimitOf(transaction) };
};

/** Nodes refuse a plain transfer's limit for anything with call data. */
const gasLimitOf = (transaction: NormalizedTransaction) =>
  transaction.gas || (hasCallData(transaction) ? undefined : transferGas);

/** Some chains take a priority fee of nothing or of a few wei, and still want more for a replacement. */
const getIncreasedPrice = (price: bigint) => largest((price * 120n) / 100n, price + 1n);

/** Nodes take a price for both fees. */
export const feesToOutbid = ({
  gasPrice = 0n,
  maxFeePerGas = gasPrice,
  maxPriorityFeePerGas = gasPrice,
}: NormalizedTransaction): Fees => ({
  maxFeePerGas: getIncreasedPrice(maxFeePerGas),
  maxPriorityFeePerGas: getIncreasedPrice(maxPriorityFeePerGas),
});

/** Fees that outbid the original, and are no lower than a fresh estimate of it. */
export const computeReplacementFees = (
  original: NormalizedTransaction,
  estimate: FeeEstimate,
  isOpStack: boolean,
): ReplacementFees => {
  const { gasPrice, maxFeePerGas, maxPriorityFeePerGas = 0n } = original;
  const gas = gasLimitOf(original);
  const marketPrice = isOpStack ? estimate.currentGasPrice : estimate.estimatedMaxFeePerGas;
  // The limit has room to spare: the fee for each unit of it can be less than what blocks take.
  const floor = largest(gas ? (estimate.estimatedFeeGwei ?? 0n) / gas : 0n, marketPrice ?? 0n);
  if (isOpStack || !maxFeePerGas) {
    // A node compares the new price with the original's fee cap, not with what that would have paid.
    const price = gasPrice || maxFeePerGas || estimate.currentGasPrice || 0n;
    return { gas, gasPrice: largest(getIncreasedPrice(price), floor) };
  }
  return {
    gas,
    maxFeePerGas: largest(getIncreasedPrice(maxFeePerGas), floor),
    maxPriorityFeePerGas: largest(
      getIncreasedPrice(maxPriorityFeePerGas),
      estimate.estimatedMaxPriorityFeePerGas ?? 0n,
    ),
  };
};

/**
 * For whoever confirms before the fee is known: enough for most rises of the price, but not whatever a node may ask for.
 */
export const atMostTriple = (
  fees: ReplacementFees,
  { gasPrice = 0n, maxFeePerGas = gasPrice }: NormalizedTransaction,
): ReplacementFees => {
  const limit = (price: bigint) => (price > maxFeePerGas * 3n ? maxFeePerGas * 3n : price);
  if ('gasPrice' in fees) return { ...fees, gasPrice: limit(fees.gasPrice) };
  return {
    ...fees,
    maxFeePerGas: limit(fees.maxFeePerGas),
    maxPriorityFeePerGas: limit(fees.maxPriorityFeePerGas),
  };
};

/** How much more than the original its replacement costs, in wei. Undefined when that can't be told. */
export const feeIncrease = (
  original: NormalizedTransaction,
  estimate: FeeEstimate,
  isOpStack: boolean,
  fees: ReplacementFees,
) => {
  const price = 'gasPrice' in fees ? fees.gasPrice : fees.maxFeePerGas;
  if (!original.gas || !price) return undefined;
  const { gasPrice, maxFeePerGas } = original;
  const currentPrice = estimate.currentGasPrice || 1n;
  // On OP-stack chains, what the original is likely to cost: less than its cap, unless it waits for prices to fall.
  const isCap = maxFeePerGas && (!isOpStack || maxFeePerGas < currentPrice);
  const oldPrice = isCap ? maxFeePerGas : gasPrice || currentPrice;
  return largest(price - oldPrice, 0n) * original.gas;
};
