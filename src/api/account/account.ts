import { callHook, type FamilyTools, useOperation } from '@/api/cache/family';
import { buildUserKey } from '@/api/users/users';

/** Each sign-in needs a nonce of its own, so none is kept. */
export const buildGetSiweNonceFetcher =
  ({ apiClient }: Pick<FamilyTools, 'apiClient'>) =>
  async () =>
    (await apiClient.getSiweNonce()).data.result;

export const useGetSiweNonce = () => useOperation(buildGetSiweNonceFetcher);

const bindUpdateReferrer =
  ({ apiClient, queryClient }: FamilyTools) =>
  async ({ zun, username }: { zun: number; username: string }) => {
    await apiClient.setUserReferrer({ username });
    void queryClient.invalidateQueries({ queryKey: buildUserKey({ zun }) });
  };

/** Names the person who brought the user here. */
export const useUpdateReferrer = () => useOperation(bindUpdateReferrer);

const bindCreateBrimlarkSignedKeyRequest =
  ({ apiClient }: FamilyTools) =>
  () =>
    apiClient.createBrimlarkSignedKeyRequest();

/** Asks for the app's own key, which the custody key approves. */
export const useCreateBrimlarkSignedKeyRequest = () => useOperation(bindCreateBrimlarkSignedKeyRequest);

export const useUpdateEmail = callHook('updateEmail');
export const useStartVerification = callHook('startVerification');
export const useStartSignedUpAttestations = callHook('startSignedUpAttestations');
export const useCompleteSignedUpAttestations = callHook('completeSignedUpAttestations');
export const useSetTurnstileState = callHook('setTurnstileChallengeState');
export const useResetOnboardingState = callHook('resetOnboardingState');
