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

const isInsufficientFundsError = (error: unknown) =>
  error instanceof Error &&
  error.name === 'EstimateGasExecutionError' &&
  error.cause instanceof Error &&
  error.cause.name === 'InsufficientFundsError';

const shortfallOf = ({ value = 0n, balance, l1Fee }: FeeReads, fee: bigint | undefined) => {
  if (fee === undefined || balance === undefined || (l1Fee && l1Fee.data === undefined)) return undefined;
  const missing = value + fee - balance;
  return missing > 0n ? missing : 0n;
};

/** A field is undefined while what it depends on is unknown. */
export const feeView = (reads: FeeReads) => {
  const { nativeAsset, feesPerGas, gas, l1Fee } = reads;
  const isEstimating = gas.isPending || !!l1Fee?.isPending;
  const insufficientFundsToEstimate = isEstimating
    ? undefined
    : [gas.error, l1Fee?.error].some(isInsufficientFundsError);
  const feeOf = (units: bigint | undefined) =>
    feesPerGas.data && units !== undefined
      ? units * feesPerGas.data.maxFeePerGas + (l1Fee?.data ?? 0n)
      : undefined;
  const gasLimit = gas.data && withMargin(gas.data, ample => shortfallOf(reads, feeOf(ample)) === 0n);
  const estimatedFee = feeOf(gasLimit);
  const shortfall = shortfallOf(reads, estimatedFee);

  return {
    estimatedFeesPerGas: feesPerGas.data,
    estimatedGas: gas.data,
    /** For the transaction, or a token could burn any amount once the fee has been shown. */
    gasLimit,
    estimatedFee,
    estimatedFeeUsd:
      nativeAsset && estimatedFee !== undefined ? nativeAsset.price * toWholeUnits(estimatedFee) : undefined,
    estimatedFeeShortfall: shortfall,
    insufficientFundsToEstimate,
    insufficientFunds: insufficientFundsToEstimate || (shortfall === undefined ? undefined : shortfall > 0n),
    nativeAsset,
    isPending: isEstimating || feesPerGas.isPending,
  };
};
