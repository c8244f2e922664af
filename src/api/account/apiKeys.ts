import { recordFamily } from '@/api/cache/family';
import { defineWrite } from '@/api/cache/write';
import type { InputOf } from '@/api/operations/operations';

const apiKeys = recordFamily({
  key: () => ['apiKeys'],
  fetch: async ({ apiClient }) => (await apiClient.getApiKeys()).data.result,
  options: { persist: 'never' },
});

export const useCreateApiKey = defineWrite({
  call: async ({ apiClient }, key: InputOf<'createApiKey'>) =>
    (await apiClient.createApiKey(key)).data.result,
  invalidates: () => [apiKeys.buildKey()],
});

export const useRevokeApiKey = defineWrite({
  call: async ({ apiClient }, key: InputOf<'revokeApiKey'>) =>
    (await apiClient.revokeApiKey(key)).data.result,
  invalidates: () => [apiKeys.buildKey()],
});
