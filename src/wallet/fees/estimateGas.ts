import type { Address, Chain, Hex } from 'viem';
import { useFetchWalletChainNativeAsset } from '@/api/wallet/chainNativeAsset';
import { trackError } from '@/errors/trackError';
import { isOpStack } from '@/wallet/chains';
import type { EthereumRpc } from '@/wallet/rpc/createEthereumRpc';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { ETHER_DECIMALS, tokenQuantityToFloat } from '@/wallet/tokenAmounts';

export type Limits = Partial<Record<'gas' | 'gasPrice' | 'maxFeePerGas' | 'maxPriorityFeePerGas', bigint>>;

type Transaction = { from: Address; chain: Chain; to?: Address; data?: Hex; value?: bigint };

type Estimate = {
  /** The whole fee, in wei. */
  estimatedFeeGwei: bigint;
  /** For display only, like the dollar amount. */
  estimatedFeeEth: number;
  estimatedFeeUsd?: number;
  estimatedMaxFeePerGas: bigint;
  estimatedMaxPriorityFeePerGas: bigint;
  currentGasPrice: bigint;
  insufficientFundsToEstimate: boolean;
  /** With these in the transaction, it can't burn much more than twice the fee. Only if they were asked for. */
  limits?: Limits;
};

/** Empty when the estimate failed for another reason than a lack of funds. */
export type FeeEstimate = Partial<Estimate>;

export type Fees = { maxFeePerGas: bigint; maxPriorityFeePerGas: bigint };

type Options = {
  /** Asks for limits. What the transaction itself says of them; empty when it leaves them to the wallet. */
  limits?: Limits;
  /** What the limits have to allow for at least. */
  lowest?: Fees;
  /** Ends the reads. Until they are answered, others would wait for their connections. */
  signal?: AbortSignal;
};

const oneEther = 10n ** 18n;

export const toWholeUnits = (wei: bigint) =>
  tokenQuantityToFloat({ quantity: wei, decimals: ETHER_DECIMALS });

export const largest = (...values: bigint[]) => values.sort((a, b) => Number(b - a))[0] ?? 0n;

const lesser = (a: bigint, b: bigint) => (a < b ? a : b);

const transferGas = 21_000n;

/**
 * What a call needs can grow until it is mined, and one that runs out of gas is paid for nothing. A node refuses a limit
 * that the sender couldn't pay for.
 */
export const withMargin = (gas: bigint, canPayFor: (gas: bigint) => boolean) => {
  const ample = (gas * 3n) / 2n;
  return gas > transferGas && canPayFor(ample) ? ample : gas;
};

/**
 * Lets the base fee double before the transaction is mined, where the estimate lets it rise by a fifth. Only the fee of
 * its block is charged, but a node refuses a price that the sender couldn't pay.
 */
export const withHeadroom = (
  { maxFeePerGas, maxPriorityFeePerGas }: Fees,
  canPay: (price: bigint) => boolean,
): Fees => {
  const ample = maxFeePerGas + ((maxFeePerGas - maxPriorityFeePerGas) * 2n) / 3n;
  return { maxFeePerGas: canPay(ample) ? ample : maxFeePerGas, maxPriorityFeePerGas };
};

/**
 * What the transaction says, unless it is less than blocks take now: whoever made it could have it wait, and all later
 * ones with it. A priority fee that is given comes on top of the expected base fee.
 */
const pricesOf = (
  { gasPrice, maxFeePerGas = 0n, maxPriorityFeePerGas = 0n }: Limits,
  fees: Fees,
  currentPrice: bigint,
  lowest: Fees = { maxFeePerGas: 0n, maxPriorityFeePerGas: 0n },
) => {
  if (gasPrice !== undefined) return { gasPrice: largest(gasPrice, currentPrice, lowest.maxFeePerGas) };
  const priority = largest(maxPriorityFeePerGas, fees.maxPriorityFeePerGas, lowest.maxPriorityFeePerGas);
  const enough =
    maxFeePerGas >= currentPrice ? maxFeePerGas : fees.maxFeePerGas - fees.maxPriorityFeePerGas + priority;
  const highest = largest(enough, lowest.maxFeePerGas);
  if (priority > highest) return { maxFeePerGas: highest, maxPriorityFeePerGas: highest };
  return { maxFeePerGas: highest, maxPriorityFeePerGas: priority };
};

const readFee = async (rpc: EthereumRpc, transaction: Transaction & Options) => {
  const { from, chain, to, data, value, limits, lowest, signal } = transaction;
  const client = await rpc.getL2PublicClient({ chain, signal });
  const request = { account: from, to, data, value };
  // Pretend that the sender can pay, so that an empty wallet still learns the fee.
  const stateOverride = [{ address: from, balance: oneEther + (value ?? 0n) }];
  const [estimatedGas, fees, gasPrice, l1Fee = 0n, balance] = await Promise.all([
    client
      .estimateGas({ ...request, stateOverride })
      // Some nodes know no state overrides.
      .catch(() => client.estimateGas(request))
      .catch(error => limits?.gas || Promise.reject(error)),
    client.estimateFeesPerGas(),
    client.getGasPrice(),
    isOpStack(chain.id) ? client.estimateL1Fee({ ...request, chain }) : undefined,
    limits ? client.getBalance({ address: from }) : 0n,
  ]);
  const usualPrice = isOpStack(chain.id) ? gasPrice : fees.maxFeePerGas;
  if (!limits) return { fees, gasPrice, fee: l1Fee + estimatedGas * usualPrice };

  const prices = pricesOf(limits, fees, gasPrice, lowest);
  const highestPrice = prices.gasPrice ?? prices.maxFeePerGas;
  const canPayFor = (gas: bigint) => l1Fee + gas * highestPrice + (value ?? 0n) <= balance;
  // A page could name any limit, and its contract use it up.
  const gas = limits.gas ? lesser(limits.gas, estimatedGas * 2n) : withMargin(estimatedGas, canPayFor);
  // Blocks charge a gas price in full. Of a maximum, they charge the base fee and the priority fee.
  const likelyPrice =
    prices.gasPrice ??
    lesser(highestPrice, usualPrice - fees.maxPriorityFeePerGas + prices.maxPriorityFeePerGas);
  const fee = l1Fee + lesser(gas, estimatedGas) * likelyPrice;
  return { fees, gasPrice, fee, limits: { gas, ...prices } };
};

const lacksFunds = (error: unknown) =>
  error instanceof Error &&
  error.name === 'EstimateGasExecutionError' &&
  'details' in error &&
  /insufficient funds/i.test(String(error.details));

export const estimateFee = async (
  rpc: EthereumRpc,
  fetchPrice: (chainId: number) => Promise<number | undefined>,
  transaction: Transaction & Options,
): Promise<FeeEstimate> => {
  try {
    const [{ fee, fees, gasPrice, limits }, price] = await Promise.all([
      readFee(rpc, transaction),
      // Without it, the fee is still known in the chain's own coin.
      fetchPrice(transaction.chain.id).catch(() => undefined),
    ]);
    return {
      estimatedFeeGwei: fee,
      estimatedFeeEth: toWholeUnits(fee),
      estimatedFeeUsd: price ? toWholeUnits(fee) * price : undefined,
      estimatedMaxFeePerGas: fees.maxFeePerGas,
      estimatedMaxPriorityFeePerGas: fees.maxPriorityFeePerGas,
      currentGasPrice: gasPrice,
      insufficientFundsToEstimate: false,
      limits,
    };
  } catch (cause) {
    if (transaction.signal?.aborted) return {};
    if (lacksFunds(cause)) return { insufficientFundsToEstimate: true };
    trackError(Object.assign(new Error('Failed to estimate gas', { cause }), { name: 'EstimateGasError' }));
    return {};
  }
};

/** A one-time estimate of what a transaction will cost. It never rejects. */
export const useEstimateGas = () => {
  const rpc = useEthereumRpc();
  const fetchNativeAsset = useFetchWalletChainNativeAsset();
  const fetchPrice = async (chainId: number) => (await fetchNativeAsset({ chainId })).data?.price;
  return { estimateGas: (transaction: Transaction & Options) => estimateFee(rpc, fetchPrice, transaction) };
};
