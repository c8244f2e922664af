/*
 * Reads the viewer's recovery address, starts a change to it and follows that change to its end.
 * An update picks a deadline, fetches the hash for it, has the caller sign that hash and sends the
 * signature, and the response gives the id of the change. That id is what useRecoveryAddressChange
 * takes to watch the change, and it refreshes the address once the change has completed or failed.
 */
import { useEffect } from 'react';
import { type FamilyTools, recordFamily, useFamilyTools } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { useSuspenseQuery } from '@/api/cache/suspenseQueries';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';

export const {
  buildKey: buildRecoveryAddressKey,
  use: useRecoveryAddress,
  useInvalidate: useInvalidateRecoveryAddress,
} = recordFamily({
  key: () => ['recoveryAddress'],
  fetch: async ({ apiClient }) =>
    requireResult('getRecoveryAddress', await apiClient.getRecoveryAddress(), 'recoveryAddress'),
  // A stored copy could name a change that ended long ago.
  options: { staleTime: 0, persist: 'never' },
});

type OfChange = { recoveryAddressChangeId: string };

const recoveryAddressChangeFamily = recordFamily({
  key: ({ recoveryAddressChangeId }: Partial<OfChange>) =>
    compactQueryKey(['recoveryAddressChange', recoveryAddressChangeId]),
  fetch: async ({ apiClient }: FamilyTools, change: OfChange) =>
    requireResult(
      'getRecoveryAddressChange',
      await apiClient.getRecoveryAddressChange(change),
      'recoveryAddressChange',
    ),
  options: { persist: 'never' },
});

/** Refreshes the recovery address when the change ends, either way: until then it names the change as pending. */
export const useRecoveryAddressChange = (change: OfChange, options?: { refetchInterval: number }) => {
  // Suspends until the change has loaded, so its data can be read below without a check. Given a
  // refetchInterval, it also polls.
  const query = useSuspenseQuery({
    queryKey: recoveryAddressChangeFamily.buildKey(change),
    queryFn: recoveryAddressChangeFamily.buildFetcher(useFamilyTools(), change),
    ...options,
  });
  const { completedAt, failedAt } = query.data.result.recoveryAddressChange;
  const invalidateRecoveryAddress = useInvalidateRecoveryAddress();
  // Runs when an end time appears, and on mount if the change has already ended. Later polls that
  // return the same times don't trigger it again.
  useEffect(() => {
    if (completedAt || failedAt) void invalidateRecoveryAddress();
  }, [completedAt, failedAt, invalidateRecoveryAddress]);
  return query;
};

type Approval = { to: string; deadline: number };

const recoveryAddressChangeHash = recordFamily({
  // The hash is requested for one address and one deadline, so both are in the key.
  key: ({ to, deadline }: Partial<Approval>) => compactQueryKey(['recoveryAddressChangeHash', to, deadline]),
  fetch: async ({ apiClient }: FamilyTools, approval: Approval) =>
    requireResult(
      'getRecoveryAddressChangeHash',
      await apiClient.getRecoveryAddressChangeHash(approval),
      'approveMessageHash',
    ),
});

/**
 * Runs the family's fetcher outside a hook, so that a write can call it midway.
 */
const bindFetchHash = (tools: FamilyTools) => (approval: Approval) =>
  recoveryAddressChangeHash.buildFetcher(tools, approval)();

/** In seconds. */
const approvalLifetime = 3_600;

type RecoveryAddressUpdate = { to: string; signDigest: (digest: `0x${string}`) => Promise<string> };

export const useUpdateRecoveryAddress = defineWrite({
  call: async (tools, { to, signDigest }: RecoveryAddressUpdate) => {
    // Date.now() is in milliseconds, so it is converted before the lifetime is added:
    // 1,700,000,000,500 gives 1,700,003,600.
    const deadline = Math.floor(Date.now() / 1_000) + approvalLifetime;
    const { result } = await bindFetchHash(tools)({ to, deadline });
    const signature = await signDigest(result.approveMessageHash);
    // Sends the same address and deadline that the hash was requested for, since the signature
    // covers that hash. A response without a change id is rejected, even though the backend may
    // have stored the change.
    return requireResult(
      'updateRecoveryAddress',
      await tools.apiClient.updateRecoveryAddress({ to, deadline, signature }),
      'recoveryAddressChangeId',
    ).result;
  },
  invalidates: () => [buildRecoveryAddressKey()],
  // The record names a pending change.
  refetchesAfterFailure: true,
});
