import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { buildSearchUsersKey } from '@/api/explore/searchUsers';
import type { UserRecord } from '@/api/records/UserRecord';

const limit = 15;

type OfUser = { zun: number };

const zunOf = ({ zun }: UserRecord) => zun;

/** User search results are ranked by follows. */
const searches = buildSearchUsersKey();

const followers = pagedFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['followers', zun]),
  fetch: async ({ apiClient, merge }: FamilyTools, { zun }: OfUser, cursor) => {
    const { data } = await apiClient.getFollowers({ cursor, zun, limit });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: zunOf,
  invalidatesWith: searches,
});

export const { buildKey: buildFollowersKey, useWithRefreshOnMount: useFollowersWithRefreshOnMount } =
  followers;

const following = pagedFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['following', zun]),
  fetch: async ({ apiClient, merge }: FamilyTools, { zun }: OfUser, cursor) => {
    const { data } = await apiClient.getFollowing({ cursor, zun, limit });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: zunOf,
  invalidatesWith: searches,
});

export const { buildKey: buildFollowingKey, useWithRefreshOnMount: useFollowingWithRefreshOnMount } =
  following;

type FollowersYouKnow = OfUser & { limit: number };

export const {
  buildKey: buildFollowersYouKnowKey,
  use: useFollowersYouKnow,
  useWithRefreshOnMount: useFollowersYouKnowWithRefreshOnMount,
} = pagedFamily({
  key: ({ zun, limit }: Partial<FollowersYouKnow>) => compactQueryKey(['followersYouKnow', zun, limit]),
  fetch: async ({ apiClient, merge }: FamilyTools, { zun, limit }: FollowersYouKnow, cursor) => {
    const { data } = await apiClient.getFollowersYouKnow({ cursor, zun, limit });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: zunOf,
});

/** Followed users whom the viewer has never reacted or replied to. */
const leastInteractedWithFollowing = pagedFamily({
  key: () => ['leastInteractedWithFollowing'],
  fetch: async ({ apiClient, merge }, _: object, cursor) => {
    const { data } = await apiClient.getLeastInteractedWithFollowing({ cursor, limit });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: zunOf,
});

export const {
  buildKey: buildLeastInteractedWithFollowingKey,
  useWithRefreshOnMount: useLeastInteractedWithFollowingWithRefreshOnMount,
} = leastInteractedWithFollowing;
