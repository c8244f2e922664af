import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { type FamilyTools, recordFamily } from '@/api/cache/family';
import { requireResult } from '@/api/client/requireResult';
import type { ScanRequest } from '@/api/records/Wallet';

const family = recordFamily({
  key: ({ account, chainId, action, domain }: Partial<ScanRequest>) =>
    action ? ['walletEvmScanAction', account, chainId, action, domain] : ['walletEvmScanAction'],
  fetch: async ({ apiClient }: FamilyTools, request: ScanRequest) =>
    requireResult('walletEvmScanAction', await apiClient.walletEvmScanAction(request)).result,
  options: { staleTime: 0, gcTime: 0, refetchOnMount: 'always', persist: 'never' },
});

const { useNonSuspense } = family;

/** In milliseconds. */
const retryInterval = 2000;

/** Each mount scans anew: a scan that is still under way when its reader unmounts is dropped. */
export const useEvmScanAction = ({ enabled = true, ...request }: ScanRequest & { enabled?: boolean }) => {
  const result = useNonSuspense(request, {
    enabled,
    // A deposit fails until the simulating node has heard of its approval, which may just have been sent.
    refetchInterval: ({ state }) => (state.data?.error ? retryInterval : 0),
  });
  const queryClient = useQueryClient();
  const drop = useEffectEvent(() => {
    const queryKey = family.buildKey(request);
    queryClient.removeQueries({ queryKey, type: 'inactive' });
  });
  useEffect(() => () => drop(), []);
  return result;
};
