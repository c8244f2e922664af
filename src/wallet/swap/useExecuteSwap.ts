import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { SuccessfulSwapQuote } from '@/api/records/SwapQuote';
import { buildSwapQuoteKey } from '@/api/wallet/swaps';
import { trackError } from '@/errors/trackError';
import { useIsMounted } from '@/utilities/hooks';
import { wasCancelled } from '@/wallet/pendingTransactions';
import { holdTurn } from '@/wallet/transactions/underWay';
import { useInvalidateHoldings } from '@/wallet/transactions/useInvalidateHoldings';
import { useTransactionTools } from '@/wallet/transactions/useTransactionTools';
import type { SwapIntent } from './checkQuote';
import { executeSwap, type SwapProgress } from './executeSwap';

export type SwapExecution = SwapProgress & { quote: SuccessfulSwapQuote };

/**
 * Executes at most one swap, which runs to its end even if the caller unmounts; then one of the given functions is told if
 * the swap wasn't sent, or was made. A refused one doesn't count.
 */
export const useExecuteSwap = (onUnseenFailure: (reason?: string) => void, onUnseenSuccess: () => void) => {
  const queryClient = useQueryClient();
  const tools = useTransactionTools();
  const invalidateHoldings = useInvalidateHoldings();
  const { trackEvent } = useAnalytics();
  const [execution, setExecution] = useState<SwapExecution>();
  const [refusal, setRefusal] = useState<string>();
  // A second press can arrive before the next render.
  const hasStarted = useRef(false);
  const isMounted = useIsMounted();

  const start = async (quote: SuccessfulSwapQuote, intent: SwapIntent) => {
    if (hasStarted.current) return;
    hasStarted.current = true;
    setRefusal(undefined);
    setExecution({ quote, swapState: 'pending' });
    // A quote's permit and allowance are good for one swap; the same trade again needs a new quote.
    queryClient.removeQueries({ queryKey: buildSwapQuoteKey() });
    let isSent = false;
    const running = executeSwap(quote, intent, {
      ...tools,
      wasCancelled,
      invalidateHoldings,
      trackEvent,
      trackError,
      onProgress: change => {
        setExecution(current => current && { ...current, ...change });
        isSent = isSent || !!change.swapTxHash;
        if (isMounted()) return;
        if (change.swapState === 'error' && !isSent) onUnseenFailure();
        if (change.swapState === 'succeeded') onUnseenSuccess();
      },
      onRefused: reason => {
        hasStarted.current = false;
        setExecution(undefined);
        setRefusal(reason);
        if (!isMounted()) onUnseenFailure(reason);
      },
    });
    holdTurn(buildSwapQuoteKey(intent), running);
    await running;
  };

  return { ...execution, refusal, clearRefusal: () => setRefusal(undefined), executeSwap: start };
};
