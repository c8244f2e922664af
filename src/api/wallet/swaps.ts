/*
 * Fetches the prices, quotes and tokens for a swap form. Price and quote hooks accept an
 * unfinished choice, and canQuote holds their requests back until it is complete, which is what
 * justifies the casts to SwapParameters. Both are renewed on a timer and kept out of persistent
 * storage. Tokens are looked up singly or by search text, each with a chain id in the key.
 */
import { type FamilyTools, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import type { SwapToken } from '@/api/records/QuibEmbeds';
import type { SwapParameters } from '@/api/records/SwapQuote';

/** What the form has been given so far. */
type SwapChoice = Partial<SwapParameters>;

const priceInterval = 5_000;
const quoteInterval = 30_000;

/**
 * A missing or empty field blocks the request. The amount "0" needs its own test, because as a
 * non-empty string it is truthy. gasless may be left out.
 */
const canQuote = ({ sellChainId, sellToken, sellAmount, buyChainId, buyToken, taker }: SwapChoice) =>
  [sellChainId, sellToken, sellAmount, buyChainId, buyToken, taker].every(Boolean) && sellAmount !== '0';

/**
 * Called first with a family name, so that a price and a quote for the same choice get separate
 * entries. gasless is in the key too, so switching it leads to another entry.
 */
const swapKey =
  (family: string) =>
  ({ sellChainId, sellToken, sellAmount, buyChainId, buyToken, taker, gasless }: SwapChoice) =>
    compactQueryKey([family, sellChainId, sellToken, sellAmount, buyChainId, buyToken, taker, gasless]);

const prices = recordFamily({
  key: swapKey('swapPrice'),
  fetch: async ({ apiClient }: FamilyTools, swap: SwapParameters) =>
    requireResult('getSwapPrice', await apiClient.getSwapPrice(swap), 'price').result,
  options: { staleTime: priceInterval, persist: 'never' },
});

const quotes = recordFamily({
  key: swapKey('swapQuote'),
  fetch: async ({ apiClient }: FamilyTools, swap: SwapParameters) =>
    requireResult('getSwapQuote', await apiClient.getSwapQuote(swap), 'quote').result,
  // An old quote must not come back from the cache ready to be executed.
  options: { staleTime: quoteInterval, gcTime: quoteInterval, persist: 'never' },
});

export const { buildKey: buildSwapQuoteKey } = quotes;

const { useNonSuspense: usePrice } = prices;
const { useNonSuspense: useQuote } = quotes;

export const useSwapPrice = (choice: SwapChoice) =>
  usePrice(choice as SwapParameters, { enabled: canQuote(choice), refetchInterval: priceInterval });

/**
 * enabled is taken out of the choice, so it isn't passed on as a swap parameter. After an error
 * the next attempt comes in 5 seconds instead of 30.
 */
export const useSwapQuote = ({ enabled, ...choice }: SwapChoice & { enabled: boolean }) =>
  useQuote(choice as SwapParameters, {
    enabled: enabled && canQuote(choice),
    // Without a new quote, nobody can swap.
    refetchInterval: ({ state }) => (state.error ? priceInterval : quoteInterval),
  });

export const { useNonSuspense: useSwapToken, usePrefetchUnlessRecent: usePrefetchSwapToken } = recordFamily({
  key: ({ address, chainId }: Partial<SwapToken>) => compactQueryKey(['swapToken', address, chainId]),
  // Picks the two fields, so other properties of the token object stay out of the request.
  fetch: async ({ apiClient }: FamilyTools, { address, chainId }: SwapToken) =>
    requireResult('getSwapToken', await apiClient.getSwapToken({ address, chainId }), 'token').result,
});

export const { useNonSuspense: useSwapTokens } = recordFamily({
  key: ({ q, chainId }: InputOf<'getSwapTokens'>) => compactQueryKey(['swapTokens', q, chainId]),
  fetch: async ({ apiClient }: FamilyTools, search: InputOf<'getSwapTokens'>) =>
    requireResult('getSwapTokens', await apiClient.getSwapTokens(search), 'tokens').result,
});
