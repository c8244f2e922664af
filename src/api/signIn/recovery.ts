import { createOnce } from '@/api/cache/createOnce';
import { type FamilyTools, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite, endpoint } from '@/api/cache/write';
import { isRefusal } from '@/api/client/apiErrors';
import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import type { InputOf } from '@/api/operations/operations';

/** In seconds: the backend may take 28 days to complete a recovery. */
const recoveryLifetime = 28 * 24 * 60 * 60;

const recoveryFamily = recordFamily({
  key: ({ id, address, deadline }: InputOf<'getRecovery'>) =>
    compactQueryKey(['recovery', id, address, deadline?.toString()]),
  fetch: async ({ apiClient }, asked: InputOf<'getRecovery'>) => (await apiClient.getRecovery(asked)).data,
});

export const { useNonSuspense: useRecovery } = recoveryFamily;

/** Requests a recovery link. */
export const useInitiateRecovery = defineWrite({ call: endpoint('initiateRecovery') });

type Proposal = {
  /** From the emailed recovery link. */
  token: string;
  /** Of the new custody key, which signs the proposal. */
  address: string;
  signDigest: (digest: `0x${string}`) => Promise<string>;
};

/** The recovery that was proposed with a key, if any. */
export const findProposedRecovery = async (apiClient: VellomireApiClient, address: string) => {
  try {
    const { data } = await apiClient.getRecovery({ address });
    return data.result.recovery && data;
  } catch (error) {
    if (isRefusal(error)) return undefined;
    throw error;
  }
};

/**
 * Proposes the new key to the backend, which completes or denies the recovery after its own checks. A link works
 * for one proposal only, so a repeated attempt looks for the first one's.
 */
export const useCreateRecovery = defineWrite({
  call: createOnce({
    create: async ({ apiClient }: FamilyTools, { token, address, signDigest }: Proposal) => {
      const deadline = Math.floor(Date.now() / 1000) + recoveryLifetime;
      const { data: response } = await apiClient.getRecoverHash({ token, address, deadline });
      const signature = await signDigest(response.result.hash);
      return (await apiClient.createRecovery({ token, address, deadline, signature })).data;
    },
    find: ({ apiClient }, { address }) => findProposedRecovery(apiClient, address),
  }),
});
