import { callHook, type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { InputOf } from '@/api/operations/operations';

/** In seconds: the backend may take 28 days to complete a recovery. */
const recoveryLifetime = 28 * 24 * 60 * 60;

export const {
  buildKey: buildRecoveryKey,
  buildFetcher: buildRecoveryFetcher,
  useNonSuspense: useRecovery,
} = recordFamily({
  key: ({ id, address, deadline }: InputOf<'getRecovery'>) =>
    compactQueryKey(['recovery', id, address, deadline?.toString()]),
  fetch: async ({ apiClient }, asked: InputOf<'getRecovery'>) => (await apiClient.getRecovery(asked)).data,
});

export const useFetchRecovery = callHook('getRecovery');

/** Has a link sent that starts a recovery. */
export const useInitiateRecovery = callHook('initiateRecovery');

type Proposal = {
  /** From the link that the person was sent. */
  token: string;
  /** Of the new custody key, which signs the proposal. */
  address: string;
  signDigest: (digest: `0x${string}`) => Promise<string>;
};

const bindCreate =
  ({ apiClient }: FamilyTools) =>
  async ({ token, address, signDigest }: Proposal) => {
    const deadline = Math.floor(Date.now() / 1000) + recoveryLifetime;
    const { data: answer } = await apiClient.getRecoverHash({ token, address, deadline });
    const signature = await signDigest(answer.result.hash);
    const { data } = await apiClient.createRecovery({ token, address, deadline, signature });
    return data;
  };

/** Proposes the new key to the backend, which completes or denies the recovery after its own checks. */
export const useCreateRecovery = () => useOperation(bindCreate);
