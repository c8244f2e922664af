import type { Address, Chain, Hex } from 'viem';
import { useFetchWalletChainNativeAsset } from '@/api/wallet/chainNativeAsset';
import { trackError } from '@/errors/trackError';
import { isOpStack } from '@/wallet/chains';
import type { EthereumRpc } from '@/wallet/rpc/createEthereumRpc';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { ETHER_DECIMALS, tokenQuantityToFloat } from '@/wallet/tokenAmounts';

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
};

/** Empty when the estimate failed for another reason than a lack of funds. */
export type FeeEstimate = Partial<Estimate>;

type Options = {
  /**
   * What the transaction itself says of its fee; empty when it leaves that to the wallet. The fee is then the highest
   * that can be charged, instead of the likely one.
   */
  limits?: Partial<Record<'gas' | 'gasPrice' | 'maxFeePerGas' | 'maxPriorityFeePerGas', bigint>>;
};

const oneEther = 10n ** 18n;

export const toWholeUnits = (wei: bigint) =>
  tokenQuantityToFloat({ quantity: wei, decimals: ETHER_DECIMALS });

type Fees = { maxFeePerGas: bigint; maxPriorityFeePerGas: bigint };

/** The wallet adds a priority fee that is given to the base fee that it expects. */
const highestPrice = (
  { gasPrice, maxFeePerGas, maxPriorityFeePerGas }: NonNullable<Options['limits']>,
  fees: Fees,
) =>
  gasPrice ??
  maxFeePerGas ??
  fees.maxFeePerGas + (maxPriorityFeePerGas ?? fees.maxPriorityFeePerGas) - fees.maxPriorityFeePerGas;

const readFee = async (rpc: EthereumRpc, transaction: Transaction & Options) => {
  const { from, chain, to, data, value, limits } = transaction;
  const client = await rpc.getL2PublicClient({ chain });
  const request = { account: from, to, data, value };
  // Pretend that the sender can pay, so that an empty wallet still learns the fee.
  const stateOverride = [{ address: from, balance: oneEther + (value ?? 0n) }];
  const [gas, fees, gasPrice, l1Fee] = await Promise.all([
    limits?.gas ?? client.estimateGas({ ...request, stateOverride }),
    client.estimateFeesPerGas(),
    client.getGasPrice(),
    isOpStack(chain.id) ? client.estimateL1Fee({ ...request, chain }) : undefined,
  ]);
  const likelyPrice = l1Fee === undefined ? fees.maxFeePerGas : gasPrice;
  const price = limits ? highestPrice(limits, fees) : likelyPrice;
  return { fees, gasPrice, fee: (l1Fee ?? 0n) + gas * price };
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
    const { fee, fees, gasPrice } = await readFee(rpc, transaction);
    const price = await fetchPrice(transaction.chain.id);
    return {
      estimatedFeeGwei: fee,
      estimatedFeeEth: toWholeUnits(fee),
      estimatedFeeUsd: price ? toWholeUnits(fee) * price : undefined,
      estimatedMaxFeePerGas: fees.maxFeePerGas,
      estimatedMaxPriorityFeePerGas: fees.maxPriorityFeePerGas,
      currentGasPrice: gasPrice,
      insufficientFundsToEstimate: false,
    };
  } catch (cause) {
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
