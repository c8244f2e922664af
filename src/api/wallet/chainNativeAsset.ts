/*
 * Reads a chain's native asset through one record family with an entry per chain id. Components
 * can prefetch or query it, and event handlers can fetch it through the same cache.
 */
import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';

type Parameters = { chainId: number };

/**
 * An entry is fresh for one minute and stays in memory for a day after its last reader is gone.
 */
const walletChainNativeAssetDefaultQueryOptions = { staleTime: 60_000, gcTime: 86_400_000 };

const family = recordFamily({
  key: ({ chainId }: Partial<Parameters>) => compactQueryKey(['walletChainNativeAsset', chainId]),
  fetch: async ({ apiClient }: FamilyTools, parameters: Parameters) =>
    requireResult('getWalletChainNativeAsset', await apiClient.getWalletChainNativeAsset(parameters)).result,
  options: walletChainNativeAssetDefaultQueryOptions,
});

export const { usePrefetch: usePrefetchWalletChainNativeAsset } = family;

const { useNonSuspense, fetchThroughCache } = family;

export const useWalletChainNativeAssetQuery = ({
  params,
  query,
}: {
  params: Parameters;
  query?: { enabled?: boolean; refetchInterval?: number; staleTime?: number };
}) => useNonSuspense(params, query);

/**
 * Both branches return the same shape with one field null, so the caller checks error instead of
 * catching.
 */
const bindFetch = (tools: FamilyTools) => (parameters: Parameters) =>
  fetchThroughCache(tools, parameters).then(
    data => ({ data, error: null }),
    (error: Error) => ({ data: null, error }),
  );

/** Its function never rejects: a fee can be shown without a price. */
export const useFetchWalletChainNativeAsset = () => useOperation(bindFetch);
