import { useState } from 'react';
import { useFetchWalletChainNativeAsset } from '@/api/wallet/chainNativeAsset';
import { toWholeUnits, useEstimateGas } from '@/wallet/fees/estimateGas';
import type { NormalizedTransaction } from './replacementFees';
import { estimateFeeIncrease, replaceTransaction } from './replaceTransaction';
import { useTransactionTools } from './useTransactionTools';

export type SpeedUpFeeEstimate = { estimatedFeeEth: number; estimatedFeeUsd?: number };

/** None of the operations rejects. */
export const useWalletAlterTransaction = () => {
  const [originals] = useState(() => new Map<string, NormalizedTransaction>());
  const tools = { ...useTransactionTools(), ...useEstimateGas(), originals };
  const fetchNativeAsset = useFetchWalletChainNativeAsset();

  /** The increase over the original's fee. */
  const estimateSpeedUpGas = async (txHash: string): Promise<SpeedUpFeeEstimate | undefined> => {
    const record = tools.getPendingTransaction(txHash);
    if (!record) return undefined;
    const [increase, asset] = await Promise.all([
      estimateFeeIncrease(tools, record),
      fetchNativeAsset({ chainId: record.chain.id }),
    ]);
    if (increase === undefined) return undefined;
    const estimatedFeeEth = toWholeUnits(increase);
    return { estimatedFeeEth, estimatedFeeUsd: asset.data?.price && estimatedFeeEth * asset.data.price };
  };

  return {
    cancelPendingTransaction: (txHash: string) => replaceTransaction(tools, txHash, 'cancel'),
    speedUpPendingTransaction: (txHash: string) => replaceTransaction(tools, txHash, 'speed up'),
    estimateSpeedUpGas,
  };
};
