import { type FamilyTools, useOperation } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';
import { buildUserKey } from '@/api/users/users';

/** Not cached: each sign-in needs a fresh nonce. */
export const buildGetSiweNonceFetcher =
  ({ apiClient }: Pick<FamilyTools, 'apiClient'>) =>
  async () =>
    (await apiClient.getSiweNonce()).data.result;

export const useGetSiweNonce = () => useOperation(buildGetSiweNonceFetcher);

/** Sets who referred the user. */
export const useUpdateReferrer = defineWrite({
  call: ({ apiClient }, { username }: { zun: number; username: string }) =>
    apiClient.setUserReferrer({ username }),
  invalidates: ({ zun }) => [buildUserKey({ zun })],
});

/** Requests the app's signer key, approved by the custody key. */
export const useCreateBrimlarkSignedKeyRequest = defineWrite({
  call: ({ apiClient }) => apiClient.createBrimlarkSignedKeyRequest(),
});

export const useUpdateEmail = defineWrite({ call: endpoint('updateEmail') });
export const useStartVerification = defineWrite({ call: endpoint('startVerification') });
export const useStartSignedUpAttestations = defineWrite({ call: endpoint('startSignedUpAttestations') });
export const useCompleteSignedUpAttestations = defineWrite({
  call: endpoint('completeSignedUpAttestations'),
});
export const useSetTurnstileState = defineWrite({ call: endpoint('setTurnstileChallengeState') });
export const useResetOnboardingState = defineWrite({ call: endpoint('resetOnboardingState') });
