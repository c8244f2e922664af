/*
 * Caches the client configuration under one fixed key. It counts as fresh for thirty days, and is
 * kept as long when unused.
 */
import { recordFamily } from '@/api/cache/family';
import { requireResult } from '@/api/client/requireResult';
import type { ClientConfig } from '@/api/records/ClientConfig';

/**
 * In milliseconds: 30 × 86,400,000.
 */
const thirtyDays = 2_592_000_000;

export const {
  buildKey: buildClientConfigKey,
  use: useClientConfig,
  useNonSuspense: useNonSuspenseClientConfig,
  useFetch: useFetchClientConfig,
  usePrefetch: usePrefetchClientConfig,
} = recordFamily<{ result?: ClientConfig }>({
  key: () => ['clientConfig'],
  fetch: async ({ apiClient }) => requireResult('getClientConfig', await apiClient.getClientConfig()),
  options: { staleTime: thirtyDays, gcTime: thirtyDays },
});
