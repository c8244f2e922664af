/*
 * Combines two prefetches into one function that starts both together.
 */
import { usePrefetchClientConfig } from '@/api/app/clientConfig';
import { usePrefetchProductCatalog } from '@/api/purchases/productCatalog';

/** Prefetches the data needed before sign-in. Never rejects. */
export const usePrefetchSignedOutData = () => {
  const prefetchClientConfig = usePrefetchClientConfig();
  const prefetchProductCatalog = usePrefetchProductCatalog();
  return async () => {
    // Unlike Promise.all, this waits for both even if one rejects.
    await Promise.allSettled([prefetchClientConfig(), prefetchProductCatalog()]);
  };
};
