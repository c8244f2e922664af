import { useRef, useState } from 'react';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useInvalidateWalletSendSuggestions, useRecordWalletTransaction } from '@/api/wallet/payments';
import { useIsMounted } from '@/utilities/hooks';
import type { PricedTxData } from './buildSend';
import { holdPaymentTurns } from './samePayment';
import { type SendProgress, sendTransaction } from './sendTransaction';
import { useInvalidateHoldings } from './useInvalidateHoldings';
import { useTransactionTools } from './useTransactionTools';

/** For one that leaves the list of pending transactions: the history may take a while to name it. */
export const sentNotice = (kind: 'payment' | 'swap') =>
  [`Your ${kind} was sent.`, { id: `${kind}-sent`, type: 'success' }] as const;

/**
 * Sends at most one transaction in its lifetime. A send that has started goes on after its screen has closed; then the
 * given function is told what became of it.
 */
export const useSendTransaction = (onUnseenProgress: (progress: SendProgress) => void) => {
  const tools = useTransactionTools();
  const recordTransaction = useRecordWalletTransaction();
  const { trackEvent } = useAnalytics();
  const invalidateSuggestions = useInvalidateWalletSendSuggestions();
  const invalidateHoldings = useInvalidateHoldings();
  const [progress, setProgress] = useState<SendProgress>();
  // Not state: a second press can come before the next render.
  const hasStarted = useRef(false);

  const isMounted = useIsMounted();

  const report = (next: SendProgress) => {
    setProgress(next);
    if (!isMounted()) onUnseenProgress(next);
  };

  const send = async (txData: PricedTxData, onStart?: () => void) => {
    if (hasStarted.current) return;
    hasStarted.current = true;
    onStart?.();
    const sending = sendTransaction({ ...tools, recordTransaction, trackEvent }, txData, report);
    holdPaymentTurns(txData, sending);
    await sending;
    void invalidateSuggestions();
    invalidateHoldings();
  };

  return { progress, send };
};
