import { recordFamily } from '@/api/cache/family';
import { DEFAULT_TIMEOUT_CLIENT_CONFIG } from '@/api/client/timeouts';

const thirtyDays = 2_592_000_000;

export const {
  buildKey: buildClientConfigKey,
  buildFetcher: buildClientConfigFetcher,
  use: useClientConfig,
  useNonSuspense: useNonSuspenseClientConfig,
  useFetch: useFetchClientConfig,
  usePrefetch: usePrefetchClientConfig,
} = recordFamily({
  key: () => ['clientConfig'],
  fetch: async ({ apiClient }) =>
    (await apiClient.getClientConfig({ timeout: DEFAULT_TIMEOUT_CLIENT_CONFIG })).data,
  // A first start waits for it behind the splash screen: people are told soon when there is no connection.
  options: { staleTime: thirtyDays, gcTime: thirtyDays, retry: 0 },
});
