import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { editQueryData } from '@/api/cache/editQueryData';
import type { FamilyTools } from '@/api/cache/family';
import { globalUsers } from '@/api/cache/globalCaches';
import { defineWrite } from '@/api/cache/write';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { CreateFollowError, DeleteFollowError } from '@/errors/errors';
import { buildFollowersKey, buildFollowingKey, buildLeastInteractedWithFollowingKey } from './followLists';

type FollowPair = { followee: UserRecord; follower: UserRecord };
type Edit = { updates: Partial<UserRecord>; revertUpdates: Partial<UserRecord> };

/** An unknown count stays unknown instead of becoming 1. */
const changed = <Field extends 'followerCount' | 'followingCount'>(
  field: Field,
  count: number | undefined,
  by: number,
) => (count === undefined ? {} : { [field]: Math.max(0, count + by) });

/** The optimistic updates to both users for a follow or unfollow, and their rollbacks. */
export const editFollow = ({ followee, follower }: FollowPair, following: boolean): Edit[] => {
  const by = following ? 1 : -1;
  return [
    {
      updates: { zun: follower.zun, ...changed('followingCount', follower.followingCount, by) },
      revertUpdates: { zun: follower.zun, ...changed('followingCount', follower.followingCount, 0) },
    },
    {
      updates: {
        zun: followee.zun,
        ...changed('followerCount', followee.followerCount, by),
        viewerContext: { following },
      },
      revertUpdates: {
        zun: followee.zun,
        ...changed('followerCount', followee.followerCount, 0),
        viewerContext: { following: followee.viewerContext?.following },
      },
    },
  ];
};

/** Near the follow limit, each response says whether another follow is allowed. */
const copyPermission = ({ queryClient }: FamilyTools, canAddLinks: boolean | undefined) =>
  editQueryData<UserAppContextRecord>(queryClient, buildUserAppContextKey(), context =>
    context && canAddLinks !== undefined ? { ...context, canAddLinks } : context,
  );

const applyEdits = ({ queryClient }: FamilyTools, edits: Edit[]) =>
  edits.map(({ updates, revertUpdates }) => globalUsers.update(queryClient, updates, revertUpdates));

export const useCreateFollow = defineWrite({
  optimistic: (tools, pair: FollowPair) => applyEdits(tools, editFollow(pair, true)),
  call: ({ apiClient }, { followee }) => apiClient.createFollow({ targetZun: followee.zun }),
  onSuccess: (tools, _, { data }) => copyPermission(tools, data.result.userAppContext?.canAddLinks),
  error: (error, { followee, follower }) =>
    new CreateFollowError({ error, followeeZun: followee.zun, followerZun: follower.zun }),
});

export const useDeleteFollow = defineWrite({
  optimistic: (tools, pair: FollowPair) => applyEdits(tools, editFollow(pair, false)),
  call: ({ apiClient }, { followee }) => apiClient.deleteFollow({ targetZun: followee.zun }),
  onSuccess: (tools, _, { data }) => copyPermission(tools, data.result.userAppContext?.canAddLinks),
  error: (error, { followee, follower }) =>
    new DeleteFollowError({ error, followeeZun: followee.zun, followerZun: follower.zun }),
});

export const useUnfollowLeastInteractedWithFollowing = defineWrite({
  call: ({ apiClient }, _: { zun: number }) => apiClient.unfollowLeastInteractedWithFollowing(),
  invalidates: ({ zun }) => [
    buildFollowingKey({ zun }),
    buildFollowersKey({ zun }),
    buildLeastInteractedWithFollowingKey(),
  ],
});
