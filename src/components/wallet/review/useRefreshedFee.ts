import { useEffect, useEffectEvent, useState } from 'react';
import { findChainDefinition } from '@/wallet/chains';
import { type FeeEstimate, useEstimateGas } from '@/wallet/fees/estimateGas';
import { transactionOf } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';

const refreshInterval = 10_000;

const toInteger = (quantity: string | undefined) => (quantity === undefined ? undefined : BigInt(quantity));

const toEstimate = ({ request, chainId }: PendingWalletRequest) => {
  const transaction = transactionOf(request);
  const chain = findChainDefinition(chainId);
  if (!transaction || !chain) return undefined;
  const { from, to, data, value, gas, gasPrice, maxFeePerGas, maxPriorityFeePerGas } = transaction;
  return {
    from,
    chain,
    to,
    data,
    value: toInteger(value),
    limits: {
      gas: toInteger(gas),
      gasPrice: toInteger(gasPrice),
      maxFeePerGas: toInteger(maxFeePerGas),
      maxPriorityFeePerGas: toInteger(maxPriorityFeePerGas),
    },
  };
};

/** The highest fee that a held transaction can cost, estimated again while the caller is mounted. */
export const useRefreshedFee = (request: PendingWalletRequest) => {
  const { estimateGas } = useEstimateGas();
  const transaction = toEstimate(request);
  const isTransaction = !!transaction;
  const [fee, setFee] = useState<FeeEstimate>();

  const refresh = useEffectEvent(async () => {
    if (!transaction) return;
    const next = await estimateGas(transaction);
    setFee(last => (next.estimatedFeeGwei === undefined && last ? last : next));
  });

  useEffect(() => {
    if (!isTransaction) return;
    void refresh();
    const timer = setInterval(refresh, refreshInterval);
    return () => clearInterval(timer);
  }, [isTransaction]);

  return {
    fee,
    isEstimating: isTransaction && !fee,
    /** The scan isn't told about limits that the page has set, so its fee may be far too low. */
    trustsScannedFee: Object.values(transaction?.limits ?? {}).every(limit => limit === undefined),
  };
};
