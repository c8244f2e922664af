import { useEffect, useEffectEvent, useState } from 'react';
import { tapGuard } from '@/components/buttons/tapGuard';
import { findChainDefinition } from '@/wallet/chains';
import { type FeeEstimate, useEstimateGas } from '@/wallet/fees/estimateGas';
import { useReplacedTransaction } from '@/wallet/pendingTransactions';
import { signerOf, transactionOf } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';

const refreshInterval = 10_000;
const retryInterval = 2_000;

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

/** Small changes come with every block. */
const isNotablyHigher = ({ estimatedFeeGwei: next = 0n }: FeeEstimate, last: FeeEstimate | undefined) =>
  next * 10n > (last?.estimatedFeeGwei ?? 0n) * 11n;

/** The highest fee that a held transaction can cost, estimated again while the caller is mounted. */
export const useRefreshedFee = (request: PendingWalletRequest) => {
  const { estimateGas } = useEstimateGas();
  const signed = transactionOf(request.request);
  const isTransaction = !!signed;
  const sender = { address: signerOf(request.request), chainId: request.chainId };
  const replaced = useReplacedTransaction(sender, signed?.nonce);
  const [fee, setFee] = useState<FeeEstimate>();

  /** Resolves to how long the result holds. */
  const refresh = useEffectEvent(async () => {
    const transaction = toEstimate(request);
    const next = transaction ? await estimateGas(transaction) : {};
    // Nobody has read it as it appears.
    if (isNotablyHigher(next, fee)) tapGuard.restart();
    setFee(next);
    return next.estimatedFeeGwei ? refreshInterval : retryInterval;
  });

  useEffect(() => {
    if (!isTransaction) return;
    let isOver = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const run = async () => {
      const pause = await refresh();
      if (!isOver) timer = setTimeout(run, pause);
    };
    void run();
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, [isTransaction]);

  return {
    fee: fee ?? {},
    isReplacement: !!replaced,
    isEstimating: isTransaction && !fee,
    /** Nobody should agree to a transaction that could cost anything. */
    isUnknown: isTransaction && !fee?.estimatedFeeGwei,
  };
};

export type RefreshedFee = ReturnType<typeof useRefreshedFee>;
