import type { QueryClient } from '@tanstack/react-query';
import { buildClientConfigKey } from '@/api/app/clientConfig';
import { buildOnboardingStateKey } from '@/api/onboarding/onboardingState';
import { buildProductCatalogKey } from '@/api/purchases/productCatalog';

/** Removes every entry that may tell of an account, and calls off what is being fetched for one. */
export const dropAccountData = (queryClient: QueryClient) => {
  const nobodys: unknown[] = [buildClientConfigKey()[0], buildProductCatalogKey()[0]];
  // Emptied in place, so that the mounted readers which decide who is signed in hear of it.
  const onboardingState = queryClient.getQueryCache().find({ queryKey: buildOnboardingStateKey() });
  onboardingState?.reset();
  queryClient.removeQueries({
    predicate: query => query !== onboardingState && !nobodys.includes(query.queryKey[0]),
  });
};
