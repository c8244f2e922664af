/*
 * Follows and unfollows users, showing the change in the global user cache before the backend
 * answers. editFollow edits both counts and the viewer context and returns the undos that roll a
 * failed request back; after a success, the permission in the response is copied to the app
 * context. The bulk unfollow has no optimistic step: only once it has succeeded does it mark the
 * listed users, refetch the viewer and have the lists invalidated.
 */
import type { InfiniteData } from '@tanstack/react-query';
import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { editQueryData } from '@/api/cache/editQueryData';
import type { FamilyTools } from '@/api/cache/family';
import { globalUsers } from '@/api/cache/globalCaches';
import { defineWrite } from '@/api/cache/write';
import type { ResponseOf } from '@/api/operations/operations';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { CreateFollowError, DeleteFollowError } from '@/errors/errors';
import { buildFollowersKey, buildFollowingKey, buildLeastInteractedWithFollowingKey } from './followLists';
import { buildUserFetcher } from './users';

type ListOfUsers = ResponseOf<'getLeastInteractedWithFollowing'>;

type FollowPair = { followee: UserRecord; follower: UserRecord };

/**
 * Changes a count and returns the undo, which subtracts the difference, since other follows may have changed the
 * count meanwhile. An unknown count stays unknown.
 */
const shiftCount = (
  { queryClient }: FamilyTools,
  user: UserRecord,
  field: 'followerCount' | 'followingCount',
  by: number,
) => {
  // Returns the change that was really made, which can be smaller than the one asked for: at a
  // count of 0, a shift by -1 is clamped and gives 0.
  const shift = (difference: number) => {
    // Prefers the cached count, since the caller's user object may be older than the latest edit.
    const count = queryClient.getQueryData<UserRecord>(globalUsers.buildKey(user))?.[field] ?? user[field];
    if (count === undefined) return 0;
    const shifted = Math.max(0, count + difference);
    globalUsers.edit(queryClient, { zun: user.zun, [field]: shifted });
    return shifted - count;
  };
  const applied = shift(by);
  // Undoes only what was applied. If 5 became 6 and another edit made it 8, the undo gives 7. If
  // clamping left nothing applied, there is nothing to undo, and adding 1 would invent a follow.
  return () => applied && shift(-applied);
};

/** Shows a follow, or its end, on both users, and returns the undos. */
export const editFollow = (tools: FamilyTools, { followee, follower }: FollowPair, following: boolean) => {
  const by = following ? 1 : -1;
  // The undos are independent, since each edit touches a field of its own.
  return [
    shiftCount(tools, follower, 'followingCount', by),
    shiftCount(tools, followee, 'followerCount', by),
    globalUsers.edit(tools.queryClient, { zun: followee.zun, viewerContext: { following } }),
  ];
};

/** Near the follow limit, each response says whether another follow is allowed. */
const copyPermission = ({ queryClient }: FamilyTools, canAddLinks: boolean | undefined) =>
  editQueryData<UserAppContextRecord>(queryClient, buildUserAppContextKey(), context =>
    canAddLinks !== undefined ? { ...context, canAddLinks } : context,
  );

export const useCreateFollow = defineWrite({
  optimistic: (tools, pair: FollowPair) => editFollow(tools, pair, true),
  call: ({ apiClient }, { followee }) => apiClient.createFollow({ targetZun: followee.zun }),
  // A missing context gives undefined here, which leaves the cached permission alone.
  onSuccess: (tools, _, { data }) => copyPermission(tools, data.result.userAppContext?.canAddLinks),
  error: (error, { followee, follower }) =>
    new CreateFollowError({ error, followeeZun: followee.zun, followerZun: follower.zun }),
});

export const useDeleteFollow = defineWrite({
  optimistic: (tools, pair: FollowPair) => editFollow(tools, pair, false),
  call: ({ apiClient }, { followee }) => apiClient.deleteFollow({ targetZun: followee.zun }),
  onSuccess: (tools, _, { data }) => copyPermission(tools, data.result.userAppContext?.canAddLinks),
  error: (error, { followee, follower }) =>
    new DeleteFollowError({ error, followeeZun: followee.zun, followerZun: follower.zun }),
});

export const useUnfollowLeastInteractedWithFollowing = defineWrite({
  // The request itself takes no user. zun serves the cache alone, for the refetch and the list
  // keys, and has to be the viewer's.
  call: ({ apiClient }, _: { zun: number }) => apiClient.unfollowLeastInteractedWithFollowing(),
  onSuccess: async (tools, { zun }) => {
    const key = buildLeastInteractedWithFollowingKey();
    // Covers just the pages loaded so far; if the list isn't cached, no user is marked.
    const listed = tools.queryClient.getQueryData<InfiniteData<ListOfUsers>>(key);
    for (const unfollowed of listed?.pages.flatMap(page => page.result.users) ?? [])
      globalUsers.edit(tools.queryClient, { zun: unfollowed.zun, viewerContext: { following: false } });
    // For the viewer's own count: more people than are listed may have been unfollowed.
    await buildUserFetcher(tools, { zun })();
  },
  invalidates: ({ zun }) => [
    buildFollowingKey({ zun }),
    buildFollowersKey({ zun }),
    buildLeastInteractedWithFollowingKey(),
  ],
});
