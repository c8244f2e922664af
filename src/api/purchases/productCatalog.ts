/*
 * Caches the product catalog under one fixed key, since the request takes no input.
 */
import { recordFamily } from '@/api/cache/family';
import { requireResult } from '@/api/client/requireResult';

/**
 * In milliseconds: 30 × 24 × 60 × 60 × 1000. As the staleTime it keeps remounts from refetching.
 */
const thirtyDays = 2_592_000_000;

/** The in-app products sold in the platform's store. */
export const {
  buildKey: buildProductCatalogKey,
  use: useProductCatalog,
  useNonSuspense: useNonSuspenseProductCatalog,
  usePrefetch: usePrefetchProductCatalog,
} = recordFamily({
  key: () => ['productCatalog'],
  fetch: async ({ apiClient }) =>
    requireResult('getProductCatalog', await apiClient.getProductCatalog(), 'catalog').result,
  options: { staleTime: thirtyDays, gcTime: thirtyDays },
});
