/*
 * Loads the share data for one quib, cached by its hash, with a hook to use it and another to
 * prefetch it.
 */
import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';

export const { use: useShareQuib, usePrefetch: usePrefetchShareQuib } = recordFamily({
  key: ({ quibHash }: { quibHash?: string }) => compactQueryKey(['shareQuib', quibHash]),
  fetch: async ({ apiClient }, { quibHash }: { quibHash: string }) =>
    (await apiClient.shareQuib({ quibHash })).data,
});
