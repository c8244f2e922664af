/*
 * Reads token data by contract: the token itself, its holders and its links, plus a lookup that
 * starts from an address without a chain. The holders are a paged list, the others single records.
 * Some hooks read during rendering, while others hand out a function or prefetch, and hooks of one
 * family share its entries.
 */
import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';
import type { TokenHolderInfo } from '@/api/records/TokenInfo';

type Contract = { chain: string; ca: string };

/**
 * Keyed by the address alone, since the chain isn't known to the caller at this point.
 */
export const { useFetchThroughCache: useFetchContractAddress } = recordFamily({
  key: ({ ca }: { ca?: string }) => compactQueryKey(['contractAddress', ca]),
  fetch: async ({ apiClient }: FamilyTools, { ca }: { ca: string }) =>
    requireResult('scrapeContractAddress', await apiClient.scrapeContractAddress({ ca })).result,
});

/**
 * Both hooks use the same entries, so a token fetched from a handler is there for a component that
 * renders it later.
 */
export const { use: useToken, useFetchThroughCache: useFetchToken } = recordFamily({
  key: ({ chain, ca }: Partial<Contract>) => compactQueryKey(['token', chain, ca]),
  fetch: async ({ apiClient }: FamilyTools, { chain, ca }: Contract) =>
    requireResult('getToken', await apiClient.getToken({ chain, ca }), 'token').result,
});

export const { useNonSuspense: useTokenHolders } = pagedFamily({
  key: ({ chain, ca }: Partial<Contract>) => compactQueryKey(['tokenHolders', chain, ca]),
  // The full response is kept as the page, because the next cursor isn't part of its result.
  fetch: async ({ apiClient }: FamilyTools, { chain, ca }: Contract, cursor) =>
    requireResult(
      'getTokenHolders',
      await apiClient.getTokenHolders({ chain, ca, cursor, limit: 100 }),
      'holders',
    ),
  itemsOf: page => page.result.holders,
  idOf: (holder: TokenHolderInfo) => holder.address,
  options: { staleTime: 30_000 },
});

export const { use: useTokenLinks, usePrefetchUnlessRecent: usePrefetchTokenLinks } = recordFamily({
  key: ({ ticker }: { ticker?: string }) => compactQueryKey(['tokenLinks', ticker]),
  fetch: async ({ apiClient }: FamilyTools, { ticker }: { ticker: string }) =>
    requireResult('getTokenLinks', await apiClient.getTokenLinks({ ticker }), 'tokens', 'coins').result,
});
