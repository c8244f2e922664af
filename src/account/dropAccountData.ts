import type { QueryClient } from '@tanstack/react-query';
import { buildClientConfigKey } from '@/api/app/clientConfig';
import { buildOnboardingStateKey } from '@/api/onboarding/onboardingState';
import { buildProductCatalogKey } from '@/api/purchases/productCatalog';

/** Removes all account-specific cache entries and cancels their fetches. */
export const dropAccountData = (queryClient: QueryClient) => {
  const sharedKeys: unknown[] = [buildClientConfigKey()[0], buildProductCatalogKey()[0]];
  // Reset rather than removed, so that the mounted observers that track sign-in are notified.
  const onboardingState = queryClient.getQueryCache().find({ queryKey: buildOnboardingStateKey() });
  onboardingState?.reset();
  queryClient.removeQueries({
    predicate: query => query !== onboardingState && !sharedKeys.includes(query.queryKey[0]),
  });
};
