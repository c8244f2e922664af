/*
 * Reads the user's invite records through record families and creates sponsored invites. A
 * creation writes its response into the same cache entry that `useBrimlarkSponsoredInvites` reads,
 * and the last of several overlapping creations has that entry read anew.
 */
import { useMutation } from '@tanstack/react-query';
import { recordFamily, useFamilyTools } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { compactQueryKey } from '@/api/cache/queryKey';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';

/** The free invites that the user has created so far. */
const brimlarkSponsoredInvites = recordFamily({
  key: () => ['brimlarkSponsoredInvites'],
  fetch: async ({ apiClient }) =>
    requireResult('getBrimlarkSponsoredInvites', await apiClient.getBrimlarkSponsoredInvites(), 'invites')
      .result,
});

export const { use: useBrimlarkSponsoredInvites } = brimlarkSponsoredInvites;

export const useCreateBrimlarkSponsoredInvite = () => {
  const { apiClient, queryClient } = useFamilyTools();
  // One key serves both the cached list and the mutation, so `isMutating` below counts these
  // creations and no unrelated writes.
  const key = brimlarkSponsoredInvites.buildKey();
  return useMutation({
    mutationKey: key,
    mutationFn: async () =>
      requireResult(
        'createBrimlarkSponsoredInvite',
        await apiClient.createBrimlarkSponsoredInvite(),
        'invites',
      ).result,
    // The response carries the `invites` just as the fetch does, so it can replace the cached
    // record without another request.
    onSuccess: record => queryClient.setQueryData(key, record),
    // Responses can arrive out of order, so the last request to end refetches the list.
    onSettled: () => {
      // A mutation still counts as running during its own `onSettled`, so 1 means that no other is
      // left. Of two overlapping creations, the first to end sees 2 and skips the refetch, and the
      // second sees 1 and starts it. It isn't awaited, so the mutation ends without waiting for
      // the list.
      if (queryClient.isMutating({ mutationKey: key }) === 1) void invalidate(queryClient, key);
    },
  });
};

/** How many free invites the user may create in all. */
const invitesAvailable = recordFamily({
  key: () => ['invitesAvailable'],
  // The record is `data` itself, not `data.result` as in most families here.
  fetch: async ({ apiClient }) => (await apiClient.getInvitesAvailable()).data,
});

export const { use: useInvitesAvailable } = invitesAvailable;

/** @public */
export const invite = recordFamily({
  key: ({ inviteId, inviteCode }: InputOf<'getInvite'>) => compactQueryKey(['invite', inviteId, inviteCode]),
  fetch: async ({ apiClient }, lookup: InputOf<'getInvite'>) =>
    (await apiClient.getInvite(lookup)).data.result,
});

type Invitee = InputOf<'getIsUserInvited'>;

/** @public */
export const invited = recordFamily({
  key: ({ email }: Partial<Invitee>) => compactQueryKey(['invited', email]),
  fetch: ({ apiClient }, invitee: Invitee) => apiClient.getIsUserInvited(invitee),
});

/** @public */
export const invitersLeaderboard = recordFamily({
  key: () => ['invitersLeaderboard'],
  fetch: async ({ apiClient }) => (await apiClient.getInvitersLeaderboard()).data.result,
});

/** A failed request counts as viewed. @public */
export const invitesViewed = recordFamily({
  key: () => ['invitesViewed'],
  // The catch stands last, so it also covers a throw while `data.result` is read.
  fetch: ({ apiClient }) =>
    apiClient
      .getInvitesViewed()
      .then(({ data }) => data.result)
      .catch(() => ({ viewed: true })),
});
