import { usePrefetchClientConfig } from '@/api/app/clientConfig';
import { usePrefetchProductCatalog } from '@/api/purchases/productCatalog';

/** Loads what the app must know before anybody is signed in. Never fails. */
export const usePrefetchSignedOutData = () => {
  const prefetchClientConfig = usePrefetchClientConfig();
  const prefetchProductCatalog = usePrefetchProductCatalog();
  return async () => {
    await Promise.allSettled([prefetchClientConfig(), prefetchProductCatalog()]);
  };
};
