import { useEffect, useEffectEvent, useState } from 'react';
import { tapGuard } from '@/components/buttons/tapGuard';
import { findChainDefinition } from '@/wallet/chains';
import { type FeeEstimate, useEstimateGas } from '@/wallet/fees/estimateGas';
import { type PendingTransaction, useReplacedTransaction } from '@/wallet/pendingTransactions';
import { signerOf, transactionOf } from '@/wallet/review/readRequest';
import type { PendingWalletRequest } from '@/wallet/review/reviewQueue';
import { isWithin } from '@/wallet/transactions/inDoubt';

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

const feesToReplace = async (pending: PendingTransaction) =>
  (await import('@/wallet/transactions/replaceTransaction')).feesToReplace(pending);

/** What a held transaction is likely to cost, estimated again while the caller is mounted. */
export const useRefreshedFee = (request: PendingWalletRequest) => {
  const { estimateGas } = useEstimateGas();
  const signed = transactionOf(request.request);
  const isTransaction = !!signed;
  const sender = { address: signerOf(request.request), chainId: request.chainId };
  const replaced = useReplacedTransaction(sender, signed?.nonce);
  // A speed-up keeps the hash of its original.
  const outbidden = replaced?.serialized ?? replaced?.txHash;
  const [fee, setFee] = useState<FeeEstimate>();

  const estimate = useEffectEvent(async (signal: AbortSignal) => {
    const transaction = toEstimate(request);
    const lowest = replaced && (await feesToReplace(replaced));
    return transaction ? estimateGas({ ...transaction, lowest, signal }) : {};
  });
  const show = useEffectEvent((next: FeeEstimate) => {
    // Nobody has read it as it appears.
    if (isNotablyHigher(next, fee)) tapGuard.restart();
    setFee(next);
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another transaction to outbid needs another fee
  useEffect(() => {
    if (!isTransaction) return;
    const end = new AbortController();
    let timer: ReturnType<typeof setTimeout> | undefined;
    let shownAt = Date.now();
    const run = async () => {
      // The app was in the background, where timers stand still: blocks may take another price by now.
      if (!isWithin(shownAt, 2 * refreshInterval)) setFee(undefined);
      const next: FeeEstimate = await estimate(end.signal).catch(() => ({}));
      if (end.signal.aborted) return;
      show(next);
      shownAt = Date.now();
      timer = setTimeout(run, next.estimatedFeeGwei ? refreshInterval : retryInterval);
    };
    void run();
    return () => {
      end.abort();
      clearTimeout(timer);
    };
  }, [isTransaction, outbidden]);

  return {
    fee: fee ?? {},
    /** The fee includes what it takes to outbid a pending transaction. */
    isReplacement: !!replaced,
    isEstimating: isTransaction && !fee,
    /** Nobody should agree to a transaction that could cost anything. */
    isUnknown: isTransaction && !fee?.estimatedFeeGwei,
  };
};

export type RefreshedFee = ReturnType<typeof useRefreshedFee>;
