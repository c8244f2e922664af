import { useEffect, useEffectEvent, useState } from 'react';
import { findChainDefinition } from '@/wallet/chains';
import { useEstimateGas } from '@/wallet/fees/estimateGas';
import { transactionOf } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';

const refreshInterval = 10_000;

const toEstimate = ({ request, chainId }: PendingWalletRequest) => {
  const transaction = transactionOf(request);
  const chain = findChainDefinition(chainId);
  if (!transaction || !chain) return undefined;
  const { from, to, data, value, gasPrice, maxPriorityFeePerGas } = transaction;
  const offered = gasPrice ?? maxPriorityFeePerGas;
  return {
    from,
    chain,
    to,
    data,
    value: value && BigInt(value),
    offeredGasPrice: offered && BigInt(offered),
  };
};

/** The fee of a held transaction in dollars, estimated again while the caller is mounted. */
export const useRefreshedFee = (request: PendingWalletRequest, hasScannedFee: boolean) => {
  const { estimateGas } = useEstimateGas();
  const transaction = toEstimate(request);
  const isTransaction = !!transaction;
  // The scan isn't told about a price that the page has set, so its fee may be far too low.
  const startsAtOnce = isTransaction && (!hasScannedFee || !!transaction.offeredGasPrice);
  const [isEstimating, setIsEstimating] = useState(startsAtOnce);
  const [feeUsd, setFeeUsd] = useState<number>();

  const refresh = useEffectEvent(async () => {
    if (!transaction) return;
    setIsEstimating(true);
    setFeeUsd((await estimateGas(transaction)).estimatedFeeUsd);
    setIsEstimating(false);
  });

  useEffect(() => {
    if (!isTransaction) return;
    if (startsAtOnce) void refresh();
    const timer = setInterval(refresh, refreshInterval);
    return () => clearInterval(timer);
  }, [isTransaction, startsAtOnce]);

  return { feeUsd, isEstimating, trustsScannedFee: !transaction?.offeredGasPrice };
};
