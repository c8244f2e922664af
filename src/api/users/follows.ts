import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { editQueryData } from '@/api/cache/editQueryData';
import { type FamilyTools, useFamilyTools, useOperation } from '@/api/cache/family';
import { globalUsers } from '@/api/cache/globalCaches';
import { undoOnFailure } from '@/api/cache/undoOnFailure';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { CreateFollowError, DeleteFollowError } from '@/errors/errors';
import {
  useInvalidateFollowers,
  useInvalidateFollowing,
  useInvalidateLeastInteractedWithFollowing,
} from './followLists';

type FollowPair = { followee: UserRecord; follower: UserRecord };
type Edit = { updates: Partial<UserRecord>; revertUpdates: Partial<UserRecord> };

/** A count that came with neither record stays unknown, rather than becoming 1. */
const changed = <Field extends 'followerCount' | 'followingCount'>(
  field: Field,
  count: number | undefined,
  by: number,
) => (count === undefined ? {} : { [field]: Math.max(0, count + by) });

/** What a follow, or its end, changes on both users at once, and what puts them back. */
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

/** Near the limit of follows, each answer says whether one more is allowed. */
const copyPermission = ({ queryClient }: FamilyTools, canAddLinks: boolean | undefined) =>
  editQueryData<UserAppContextRecord>(queryClient, buildUserAppContextKey(), context =>
    context && canAddLinks !== undefined ? { ...context, canAddLinks } : context,
  );

const bindFollow = (following: boolean) => (tools: FamilyTools) => async (pair: FollowPair) => {
  const { apiClient, queryClient } = tools;
  const target = { targetZun: pair.followee.zun };
  const undos = editFollow(pair, following).map(({ updates, revertUpdates }) =>
    globalUsers.update(queryClient, updates, revertUpdates),
  );
  const write = async () => {
    const { data } = await (following ? apiClient.createFollow(target) : apiClient.deleteFollow(target));
    copyPermission(tools, data.result.userAppContext?.canAddLinks);
  };
  try {
    await undoOnFailure(write, ...undos);
  } catch (error) {
    const context = { error, followeeZun: pair.followee.zun, followerZun: pair.follower.zun };
    throw following ? new CreateFollowError(context) : new DeleteFollowError(context);
  }
};

const bindCreateFollow = bindFollow(true);
const bindDeleteFollow = bindFollow(false);

export const useCreateFollow = () => useOperation(bindCreateFollow);
export const useDeleteFollow = () => useOperation(bindDeleteFollow);

export const useUnfollowLeastInteractedWithFollowing = () => {
  const { apiClient } = useFamilyTools();
  const invalidateFollowing = useInvalidateFollowing();
  const invalidateFollowers = useInvalidateFollowers();
  const invalidateLeastInteracted = useInvalidateLeastInteractedWithFollowing();
  return async ({ zun }: { zun: number }) => {
    await apiClient.unfollowLeastInteractedWithFollowing();
    void invalidateFollowing({ zun });
    void invalidateFollowers({ zun });
    void invalidateLeastInteracted();
  };
};
