/*
 * Caches poll results by URL, keeping the response body whole, under the key that quibExtras.ts
 * also builds.
 */
import { recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';

/** @public */
export const pollResults = recordFamily({
  key: ({ url }: Partial<{ url: string }>) => compactQueryKey(['pollResults', url]),
  fetch: async ({ apiClient }, { url }: { url: string }) => (await apiClient.getPollResults({ url })).data,
});
