import { type FamilyTools, useOperation } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';
import { signCustodyRequest } from '@/api/client/custodyBearer';
import type { SignMessage } from '@/api/client/VellomireApiClientProvider';
import { buildUserKey } from '@/api/users/users';

/** Not cached: each sign-in needs a fresh nonce. */
export const buildGetSiweNonceFetcher =
  ({ apiClient }: Pick<FamilyTools, 'apiClient'>) =>
  async () =>
    (await apiClient.getSiweNonce()).data.result;

export const useGetSiweNonce = () => useOperation(buildGetSiweNonceFetcher);

/** Resolves to the response with the new token, which the caller must store. */
export const useCreateAuthToken = defineWrite({
  call: async ({ apiClient }, { signMessage }: { signMessage: SignMessage }) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    return (await apiClient.createAuthToken(authRequest, options)).data;
  },
});
export const useDeleteAuthToken = defineWrite({ call: endpoint('deleteAuthToken') });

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
