import { recordFamily } from '@/api/cache/family';

const oneDay = 86_400_000;

export const {
  buildKey: buildUserAppContextKey,
  buildFetcher: buildUserAppContextFetcher,
  useNonSuspense: useNonSuspenseUserAppContext,
  useInvalidate: useInvalidateUserAppContext,
  usePrefetch: usePrefetchUserAppContext,
} = recordFamily({
  key: () => ['userAppContext'],
  fetch: async ({ apiClient }) => (await apiClient.getUserAppContext()).data.result.context,
  options: { staleTime: oneDay, gcTime: oneDay },
});
