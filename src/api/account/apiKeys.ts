import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';

export const {
  buildKey: buildApiKeysKey,
  buildFetcher: buildApiKeysFetcher,
  use: useApiKeys,
  useInvalidate: useInvalidateApiKeys,
} = recordFamily({
  key: () => ['apiKeys'],
  fetch: async ({ apiClient }) => (await apiClient.getApiKeys()).data.result,
});

const changeApiKeys =
  (name: 'createApiKey' | 'revokeApiKey') =>
  ({ apiClient, queryClient }: FamilyTools) =>
  async (...call: Parameters<typeof apiClient.createApiKey>) => {
    const { data } = await apiClient[name](...call);
    void queryClient.invalidateQueries({ queryKey: buildApiKeysKey() });
    return data.result;
  };
const bindCreateApiKey = changeApiKeys('createApiKey');
const bindRevokeApiKey = changeApiKeys('revokeApiKey');

export const useCreateApiKey = () => useOperation(bindCreateApiKey);
export const useRevokeApiKey = () => useOperation(bindRevokeApiKey);
