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

export const { buildKey: buildWalletEvmScanActionKey, buildFetcher: buildWalletEvmScanActionFetcher } =
  family;

const { useNonSuspense } = family;

export const useEvmScanAction = ({ enabled = true, ...request }: ScanRequest & { enabled?: boolean }) =>
  useNonSuspense(request, { enabled });
