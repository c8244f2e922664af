import type { SwapIntent } from '@/api/records/QuibEmbeds';
import { usePrefetchSwapToken } from '@/api/wallet/swaps';
import { useOnFocus } from '@/routing/useOnFocus';

/** Lets the swap screen open without waiting for its tokens. */
export const usePrefetchSwapIntentOnFocus = (intent: SwapIntent | undefined) => {
  const prefetchSwapToken = usePrefetchSwapToken();
  useOnFocus(() => {
    for (const token of [intent?.buy, intent?.sell]) if (token) prefetchSwapToken(token);
  }, JSON.stringify(intent));
};
