/*
 * Caches the user's app context under one fixed key, fresh for a day unless invalidated. Only the
 * context inside the result is stored.
 */
import { recordFamily } from '@/api/cache/family';
import { requireResult } from '@/api/client/requireResult';

/**
 * In milliseconds: 24 × 3,600,000.
 */
const oneDay = 86_400_000;

export const {
  buildKey: buildUserAppContextKey,
  buildFetcher: buildUserAppContextFetcher,
  use: useUserAppContextRecord,
  useNonSuspense: useNonSuspenseUserAppContext,
  useInvalidate: useInvalidateUserAppContext,
  usePrefetch: usePrefetchUserAppContext,
} = recordFamily({
  key: () => ['userAppContext'],
  fetch: async ({ apiClient }) =>
    requireResult('getUserAppContext', await apiClient.getUserAppContext(), 'context').result.context,
  options: { staleTime: oneDay, gcTime: oneDay },
});
