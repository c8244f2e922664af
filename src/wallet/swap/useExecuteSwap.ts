import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { useAnalytics } from '@/analytics/useAnalytics';
import { invalidate } from '@/api/cache/invalidate';
import type { SuccessfulSwapQuote } from '@/api/records/SwapQuote';
import {
  buildWalletActivityKey,
  buildWalletPortfolioKey,
  buildWalletPositionsKey,
} from '@/api/wallet/holdings';
import { buildSwapQuoteKey } from '@/api/wallet/swaps';
import { trackError } from '@/errors/trackError';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import { useEthereumRpc } from '@/wallet/rpc/EthereumRpc';
import { executeSwap, type SwapProgress } from './executeSwap';

export type SwapExecution = SwapProgress & { quote: SuccessfulSwapQuote };

/** Executes at most one swap, which runs to its end even if the caller unmounts. */
export const useExecuteSwap = () => {
  const queryClient = useQueryClient();
  const { createWalletClient } = useEmbeddedWallet();
  const { getPublicClient } = useEthereumRpc();
  const { trackEvent } = useAnalytics();
  const pendingEdits = usePendingTransactionEdits();
  const [execution, setExecution] = useState<SwapExecution>();
  // A second press can arrive before the next render.
  const hasStarted = useRef(false);

  const start = async (quote: SuccessfulSwapQuote) => {
    if (hasStarted.current) return;
    hasStarted.current = true;
    setExecution({ quote, swapState: 'pending' });
    // A quote's permit and allowance are good for one swap; the same trade again needs a new quote.
    queryClient.removeQueries({ queryKey: buildSwapQuoteKey() });
    await executeSwap(quote, {
      ...pendingEdits,
      createWalletClient,
      getPublicClient,
      trackEvent,
      trackError,
      onProgress: change => setExecution(current => current && { ...current, ...change }),
      invalidateHoldings: () => {
        for (const key of [buildWalletPositionsKey(), buildWalletPortfolioKey(), buildWalletActivityKey()])
          void invalidate(queryClient, key);
      },
    });
  };

  return { ...execution, executeSwap: start };
};
