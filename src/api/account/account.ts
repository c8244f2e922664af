import { type FamilyTools, useOperation } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';
import { buildUserKey } from '@/api/users/users';

/** Each sign-in needs a nonce of its own, so none is kept. */
export const buildGetSiweNonceFetcher =
  ({ apiClient }: Pick<FamilyTools, 'apiClient'>) =>
  async () =>
    (await apiClient.getSiweNonce()).data.result;

export const useGetSiweNonce = () => useOperation(buildGetSiweNonceFetcher);

/** Names the person who brought the user here. */
export const useUpdateReferrer = defineWrite({
  call: ({ apiClient }, { username }: { zun: number; username: string }) =>
    apiClient.setUserReferrer({ username }),
  invalidates: ({ zun }) => [buildUserKey({ zun })],
});

/** Asks for the app's own key, which the custody key approves. */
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
