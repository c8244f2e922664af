import { recordFamily } from '@/api/cache/family';

const thirtyDays = 2_592_000_000;

/** What the phone's store sells for the app. */
export const {
  buildKey: buildProductCatalogKey,
  buildFetcher: buildProductCatalogFetcher,
  use: useProductCatalog,
  useNonSuspense: useNonSuspenseProductCatalog,
  usePrefetch: usePrefetchProductCatalog,
} = recordFamily({
  key: () => ['productCatalog'],
  fetch: async ({ apiClient }) => (await apiClient.getProductCatalog()).data.result,
  options: { staleTime: thirtyDays, gcTime: thirtyDays },
});
