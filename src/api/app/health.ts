/*
 * Caches the health endpoint's response body under a fixed key.
 */
import { recordFamily } from '@/api/cache/family';

export const health = recordFamily({
  key: () => ['health'],
  fetch: async ({ apiClient }) => (await apiClient.getHealth()).data,
});
