import { useMutation } from '@tanstack/react-query';
import { type FamilyTools, recordFamily, useFamilyTools, useOperation } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';
import { useInterval } from '@/utilities/hooks';

/** The free invites that the user has created so far. */
export const {
  buildKey: buildBrimlarkSponsoredInvitesKey,
  buildFetcher: buildBrimlarkSponsoredInvitesFetcher,
  use: useBrimlarkSponsoredInvites,
} = recordFamily({
  key: () => ['brimlarkSponsoredInvites'],
  fetch: async ({ apiClient }) =>
    requireResult('getBrimlarkSponsoredInvites', await apiClient.getBrimlarkSponsoredInvites(), 'invites')
      .result,
});

export const useCreateBrimlarkSponsoredInvite = () => {
  const { apiClient, queryClient } = useFamilyTools();
  const key = buildBrimlarkSponsoredInvitesKey();
  return useMutation({
    mutationKey: key,
    mutationFn: async () =>
      requireResult(
        'createBrimlarkSponsoredInvite',
        await apiClient.createBrimlarkSponsoredInvite(),
        'invites',
      ).result,
    onSuccess: record => queryClient.setQueryData(key, record),
    // Responses can arrive out of order, so the last request to end refetches the list.
    onSettled: () => {
      if (queryClient.isMutating({ mutationKey: key }) === 1) void invalidate(queryClient, key);
    },
  });
};

/** How many free invites the user may create in all. */
export const { buildFetcher: buildInvitesAvailableFetcher, use: useInvitesAvailable } = recordFamily({
  key: () => ['invitesAvailable'],
  fetch: async ({ apiClient }) => (await apiClient.getInvitesAvailable()).data,
});

const bindFetchInvitesAvailable = (tools: FamilyTools) => buildInvitesAvailableFetcher(tools, {});
export const useFetchInvitesAvailable = () => useOperation(bindFetchInvitesAvailable);

const invite = recordFamily({
  key: ({ inviteId, inviteCode }: InputOf<'getInvite'>) => compactQueryKey(['invite', inviteId, inviteCode]),
  fetch: async ({ apiClient }, lookup: InputOf<'getInvite'>) =>
    (await apiClient.getInvite(lookup)).data.result,
});

export const { buildKey: buildInviteKey, buildFetcher: buildInviteFetcher } = invite;

const { use: useInviteQuery } = invite;
export const useInvite = (lookup: InputOf<'getInvite'>) => {
  const query = useInviteQuery(lookup);
  useInterval(query.refetch, 60_000);
  return query;
};

type Invitee = InputOf<'getIsUserInvited'>;

export const {
  buildKey: buildInvitedKey,
  buildFetcher: buildInvitedFetcher,
  use: useInvited,
} = recordFamily({
  key: ({ email }: Partial<Invitee>) => compactQueryKey(['invited', email]),
  fetch: ({ apiClient }, invitee: Invitee) => apiClient.getIsUserInvited(invitee),
});

const bindFetchInvited = (tools: FamilyTools) => (invitee: Invitee) => buildInvitedFetcher(tools, invitee)();
export const useFetchInvited = () => useOperation(bindFetchInvited);

export const {
  buildKey: buildInvitersLeaderboardKey,
  buildFetcher: buildInvitersLeaderboardFetcher,
  use: useInvitersLeaderboard,
  useInvalidate: useInvalidateInvitersLeaderboard,
  useWithRefreshOnMount: useInvitersLeaderboardWithRefreshOnMount,
} = recordFamily({
  key: () => ['invitersLeaderboard'],
  fetch: async ({ apiClient }) => (await apiClient.getInvitersLeaderboard()).data.result,
});

/** A failed request counts as viewed. */
export const {
  buildKey: buildInvitesViewedKey,
  buildFetcher: buildInvitesViewedFetcher,
  use: useInvitesViewed,
  useInvalidate: useInvalidateInvitesViewed,
  useWithRefreshOnMount: useInvitesViewedWithRefreshOnMount,
} = recordFamily({
  key: () => ['invitesViewed'],
  fetch: ({ apiClient }) =>
    apiClient
      .getInvitesViewed()
      .then(({ data }) => data.result)
      .catch(() => ({ viewed: true })),
});

export const useSetInvitesViewed = defineWrite({
  call: ({ apiClient }) => apiClient.setInvitesViewed().catch(() => {}),
});

export const useSignupForInvite = defineWrite({ call: endpoint('signupForInvite') });
