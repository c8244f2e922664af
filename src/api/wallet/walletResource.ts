import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { retryUnlessRefused } from '@/api/cache/queryDefaults';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';

type Parameters = { name: string };

/** A resource is a secret, such as the wallet's recovery key: it is dropped as soon as it was handed over. */
const family = recordFamily({
  key: ({ name }: Partial<Parameters>) => compactQueryKey(['walletResource', name]),
  fetch: async ({ apiClient }: FamilyTools, parameters: Parameters) =>
    requireResult('walletResource', await apiClient.walletResource(parameters), 'resource').result,
  options: { staleTime: 0, gcTime: 0, persist: 'never', retry: retryUnlessRefused },
});

export const { buildKey: buildWalletResourceKey } = family;

const bindFetch = (tools: FamilyTools) => (name: string) => family.fetchThroughCache(tools, { name });

export const useFetchWalletResource = () => useOperation(bindFetch);
