/*
 * Declares the API keys as a cached record that isn't persisted.
 */
import { recordFamily } from '@/api/cache/family';

/** @public */
export const apiKeys = recordFamily({
  key: () => ['apiKeys'],
  fetch: async ({ apiClient }) => (await apiClient.getApiKeys()).data.result,
  options: { persist: 'never' },
});
