import { recordFamily } from '@/api/cache/family';
import { defineWrite, endpoint } from '@/api/cache/write';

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

export const useSetInvitesViewed = defineWrite({
  call: ({ apiClient }) => apiClient.setInvitesViewed().catch(() => {}),
});

export const useSignupForInvite = defineWrite({ call: endpoint('signupForInvite') });
