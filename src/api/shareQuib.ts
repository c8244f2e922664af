/*
 * Requests shareQuib for a quib hash and caches the response per hash.
 */
import { recordFamily } from './cache/family';

export const {
  buildKey: buildShareQuibKey,
  buildFetcher: buildShareQuibFetcher,
  use: useShareQuib,
  useFetch: useFetchShareQuib,
  useInvalidate: useInvalidateShareQuib,
  usePrefetch: usePrefetchShareQuib,
} = recordFamily({
  // Without a hash the key is the bare prefix, which in TanStack Query matches the entries of all
  // hashes.
  key: ({ quibHash }: { quibHash?: string }) =>
    quibHash === undefined ? ['shareQuib'] : ['shareQuib', quibHash],
  fetch: async ({ apiClient }, { quibHash }: { quibHash: string }) =>
    (await apiClient.shareQuib({ quibHash })).data,
});
