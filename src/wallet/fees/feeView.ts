import type { ChainNativeAsset } from '@/api/records/Wallet';
import { toWholeUnits, withMargin } from './estimateGas';

type Read<Data> = { data?: Data; error?: unknown; isPending: boolean };

export type FeeReads = {
  value?: bigint;
  nativeAsset?: ChainNativeAsset;
  feesPerGas: Read<{ maxFeePerGas: bigint; maxPriorityFeePerGas: bigint }>;
  gas: Read<bigint>;
  balance?: bigint;
  /** Only on OP-stack chains. */
  l1Fee?: Read<bigint>;
};

/** The client library's name for why a node refuses to estimate a transaction. */
const refusalOf = (error: unknown) =>
  error instanceof Error && error.name === 'EstimateGasExecutionError' && error.cause instanceof Error
    ? error.cause.name
    : undefined;

const shortfallOf = ({ value = 0n, balance }: FeeReads, fee: bigint | undefined) => {
  if (fee === undefined || balance === undefined) return undefined;
  const missing = value + fee - balance;
  return missing > 0n ? missing : 0n;
};

/** A field is undefined while what it depends on is unknown. */
export const feeView = (reads: FeeReads) => {
  const { nativeAsset, feesPerGas, gas, l1Fee } = reads;
  const insufficientFundsToEstimate =
    gas.isPending || l1Fee?.isPending ? undefined : refusalOf(gas.error) === 'InsufficientFundsError';
  const layer1 = l1Fee ? l1Fee.data : 0n;
  const feeOf = (units: bigint | undefined) =>
    feesPerGas.data && units !== undefined && layer1 !== undefined
      ? units * feesPerGas.data.maxFeePerGas + layer1
      : undefined;
  const estimatedFee = feeOf(gas.data);
  const gasLimit = gas.data && withMargin(gas.data, ample => !shortfallOf(reads, feeOf(ample)));
  const estimatedFeeEth = estimatedFee === undefined ? undefined : toWholeUnits(estimatedFee);
  const shortfall = shortfallOf(reads, estimatedFee);

  return {
    /** For the transaction: without them, a receiver or a token could burn any amount. */
    limits:
      gasLimit && feesPerGas.data && estimatedFee !== undefined
        ? { gas: gasLimit, ...feesPerGas.data }
        : undefined,
    estimatedFee,
    estimatedFeeEth,
    estimatedFeeUsd: nativeAsset && estimatedFeeEth && nativeAsset.price * estimatedFeeEth,
    estimatedFeeShortfall: shortfall,
    /** The receiver or the token refuses it, as things are now. */
    wouldFail: refusalOf(gas.error) === 'ExecutionRevertedError',
    insufficientFundsToEstimate,
    insufficientFunds: insufficientFundsToEstimate || (shortfall === undefined ? undefined : shortfall > 0n),
    nativeAsset,
  };
};

export type FeeView = ReturnType<typeof feeView>;
