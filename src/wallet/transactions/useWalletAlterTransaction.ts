/*
 * Speeds up or cancels a transaction that is still listed as pending, and tells beforehand how
 * much more a faster one would cost. The fees of an estimate can be given back to the speed-up, so
 * that it is asked for at the price the person saw.
 */
import { useFetchWalletChainNativeAsset } from '@/api/wallet/chainNativeAsset';
import { toWholeUnits, useEstimateGas } from '@/wallet/fees/estimateGas';
import type { ReplacementFees } from './replacementFees';
import { estimateReplacement, replaceTransaction } from './replaceTransaction';
import { useTransactionTools } from './useTransactionTools';

export type SpeedUpFeeEstimate = { estimatedFeeEth: number; estimatedFeeUsd?: number; fees: ReplacementFees };

/** None of the operations rejects. */
export const useWalletAlterTransaction = () => {
  const tools = { ...useTransactionTools(), ...useEstimateGas() };
  const fetchNativeAsset = useFetchWalletChainNativeAsset();

  /** The increase over the original's fee. */
  const estimateSpeedUpGas = async (txHash: string): Promise<SpeedUpFeeEstimate | undefined> => {
    const record = tools.getPendingTransaction(txHash);
    if (!record) return undefined;
    // Neither request needs the other's answer, so they run side by side. Without a price, only
    // the dollar amount is missing.
    const [estimate, asset] = await Promise.all([
      estimateReplacement(tools, record),
      fetchNativeAsset({ chainId: record.chain.id }),
    ]);
    if (!estimate) return undefined;
    const { fees, increase } = estimate;
    // An increase of 200,000,000,000,000 wei is 0.0002 ETH, which at a price of 3,000 makes 0.6
    // dollars.
    const estimatedFeeEth = toWholeUnits(increase);
    return {
      estimatedFeeEth,
      estimatedFeeUsd: asset.data?.price && estimatedFeeEth * asset.data.price,
      fees,
    };
  };

  return {
    cancelPendingTransaction: (txHash: string, fees?: ReplacementFees) =>
      replaceTransaction(tools, txHash, 'cancel', fees),
    speedUpPendingTransaction: (txHash: string, fees?: ReplacementFees) =>
      replaceTransaction(tools, txHash, 'speed up', fees),
    estimateSpeedUpGas,
  };
};
