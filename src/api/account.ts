/*
 * Declares cached reads and one-off operations around the user's account. The reads come from
 * families, which supply the key, the fetcher and the hooks. An operation is a function that takes
 * the tools and returns the actual call, and useOperation turns it into a hook. Operations that
 * change cached data invalidate the key of the matching read afterwards.
 */
import { callHook, type FamilyTools, pagedFamily, recordFamily, useOperation } from './cache/family';
import type { InputOf } from './operations/operations';
import { buildUserKey } from './users';

export const {
  buildKey: buildApiKeysKey,
  buildFetcher: buildApiKeysFetcher,
  use: useApiKeys,
  useInvalidate: useInvalidateApiKeys,
} = recordFamily({
  key: () => ['apiKeys'],
  fetch: async ({ apiClient }) => (await apiClient.getApiKeys()).data.result,
});

/**
 * Builds both key operations, since they differ only in the endpoint. A request that rejects skips
 * the invalidation, and the caller gets the error.
 */
const changeApiKeys =
  (name: 'createApiKey' | 'revokeApiKey') =>
  ({ apiClient, queryClient }: FamilyTools) =>
  async (...call: Parameters<typeof apiClient.createApiKey>) => {
    const { data } = await apiClient[name](...call);
    // Not awaited, so the caller gets the result without waiting for the list to reload.
    void queryClient.invalidateQueries({ queryKey: buildApiKeysKey() });
    return data.result;
  };
const bindCreateApiKey = changeApiKeys('createApiKey');
const bindRevokeApiKey = changeApiKeys('revokeApiKey');

export const useCreateApiKey = () => useOperation(bindCreateApiKey);
export const useRevokeApiKey = () => useOperation(bindRevokeApiKey);

export const {
  buildKey: buildHealthKey,
  buildFetcher: buildHealthFetcher,
  use: useHealth,
} = recordFamily({
  key: () => ['health'],
  // Keeps the response body whole, unlike the API keys above, which are taken out of its result.
  fetch: async ({ apiClient }) => (await apiClient.getHealth()).data,
});

/** Each sign-in needs a nonce of its own, so none is kept. */
export const buildGetSiweNonceFetcher =
  ({ apiClient }: Pick<FamilyTools, 'apiClient'>) =>
  async () =>
    (await apiClient.getSiweNonce()).data.result;

export const useGetSiweNonce = () => useOperation(buildGetSiweNonceFetcher);

/** Accounts that wait for somebody's decision. */
export const {
  buildKey: buildPendingAdminReviewsKey,
  buildFetcher: buildPendingAdminReviewsFetcher,
  use: usePendingAdminReviews,
  useInvalidate: useInvalidatePendingAdminReviews,
} = pagedFamily({
  key: () => ['pendingAdminReviews'],
  // The key has no parameters, so the second argument is ignored; the cursor picks the page.
  fetch: async ({ apiClient }, _, cursor) =>
    (await apiClient.getPendingAdminReviews({ cursor, limit: 15 })).data,
  itemsOf: page => page.result.reviews,
  idOf: ({ id }) => id,
});

const bindUpdatePendingAdminReview =
  ({ apiClient, queryClient }: FamilyTools) =>
  async ({ reviewId, approve }: InputOf<'updatePendingAdminReview'>) => {
    await apiClient.updatePendingAdminReview({ reviewId, approve });
    // Awaited, unlike the other invalidations here: the operation ends only after the lists on
    // screen have been refetched.
    await queryClient.invalidateQueries({ queryKey: buildPendingAdminReviewsKey() });
  };

export const useUpdatePendingAdminReview = () => useOperation(bindUpdatePendingAdminReview);

/**
 * The request carries only the username; zun serves to find the cached user to refresh.
 */
const bindUpdateReferrer =
  ({ apiClient, queryClient }: FamilyTools) =>
  async ({ zun, username }: { zun: number; username: string }) => {
    await apiClient.setUserReferrer({ username });
    void queryClient.invalidateQueries({ queryKey: buildUserKey({ zun }) });
  };

/** Names the person who brought the user here. */
export const useUpdateReferrer = () => useOperation(bindUpdateReferrer);

const bindSetInvitesViewed =
  ({ apiClient }: FamilyTools) =>
  async () => {
    // A failed request is swallowed, so callers can't tell whether the backend has noted the
    // visit.
    await apiClient.setInvitesViewed().catch(() => {});
  };

export const useSetInvitesViewed = () => useOperation(bindSetInvitesViewed);

const bindCreateBrimlarkSignedKeyRequest =
  ({ apiClient }: FamilyTools) =>
  () =>
    apiClient.createBrimlarkSignedKeyRequest();

/** Asks for the app's own key, which the custody key approves. */
export const useCreateBrimlarkSignedKeyRequest = () => useOperation(bindCreateBrimlarkSignedKeyRequest);

/**
 * These hooks pass only an endpoint name, so none of them names a cache entry to refresh.
 */
export const useUpdateEmail = callHook('updateEmail');
export const useSignupForInvite = callHook('signupForInvite');
export const useStartVerification = callHook('startVerification');
export const useStartSignedUpAttestations = callHook('startSignedUpAttestations');
export const useCompleteSignedUpAttestations = callHook('completeSignedUpAttestations');
export const useSetTurnstileState = callHook('setTurnstileChallengeState');
export const useResetOnboardingState = callHook('resetOnboardingState');
