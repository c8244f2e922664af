import { recordFamily } from '@/api/cache/family';

export const {
  buildKey: buildHealthKey,
  buildFetcher: buildHealthFetcher,
  use: useHealth,
} = recordFamily({
  key: () => ['health'],
  fetch: async ({ apiClient }) => (await apiClient.getHealth()).data,
});
