import { callHook, type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';

/** The free invites that the user has created so far. */
export const { buildKey: buildBrimlarkSponsoredInvitesKey, use: useBrimlarkSponsoredInvites } = recordFamily({
  key: () => ['brimlarkSponsoredInvites'],
  fetch: async ({ apiClient }) => (await apiClient.getBrimlarkSponsoredInvites()).data.result,
});

/** How many free invites the user may create in all. */
export const { use: useInvitesAvailable } = recordFamily({
  key: () => ['invitesAvailable'],
  fetch: async ({ apiClient }) => (await apiClient.getInvitesAvailable()).data,
});

const bindSetInvitesViewed =
  ({ apiClient }: FamilyTools) =>
  async () => {
    await apiClient.setInvitesViewed().catch(() => {});
  };

export const useSetInvitesViewed = () => useOperation(bindSetInvitesViewed);

export const useSignupForInvite = callHook('signupForInvite');
