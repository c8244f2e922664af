/*
 * Pages through the users connected to an account by follows. Each list is a paged family that
 * takes its fetching and item handling from listOfUsers, so the lists differ mainly in key and
 * request. Followers and following also name the user searches in invalidatesWith, so invalidating
 * either one makes cached search results stale too.
 */
import { pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfUsers } from '@/api/cache/recordLists';
import { buildSearchUsersKey } from '@/api/explore/searchUsers';

/**
 * The page size of these lists, except for followersYouKnow, where the caller chooses it.
 */
const limit = 15;

type OfUser = { zun: number };

/** User search results are ranked by follows. */
const searches = buildSearchUsersKey();

const followers = pagedFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['followers', zun]),
  ...listOfUsers(({ apiClient }, { zun }: OfUser, cursor) => apiClient.getFollowers({ cursor, zun, limit })),
  invalidatesWith: searches,
});

export const { buildKey: buildFollowersKey, useWithRefreshOnMount: useFollowersWithRefreshOnMount } =
  followers;

const following = pagedFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['following', zun]),
  ...listOfUsers(({ apiClient }, { zun }: OfUser, cursor) => apiClient.getFollowing({ cursor, zun, limit })),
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
  // The limit belongs in the key because it decides what a page holds: requests for 3 and for 15
  // users keep separate entries. Here and in the request, the parameter shadows the constant
  // above.
  key: ({ zun, limit }: Partial<FollowersYouKnow>) => compactQueryKey(['followersYouKnow', zun, limit]),
  ...listOfUsers(({ apiClient }, { zun, limit }: FollowersYouKnow, cursor) =>
    apiClient.getFollowersYouKnow({ cursor, zun, limit }),
  ),
});

/** Followed users whom the viewer has never reacted or replied to. */
const leastInteractedWithFollowing = pagedFamily({
  // The request takes no user, so the key has none either.
  key: () => ['leastInteractedWithFollowing'],
  ...listOfUsers(({ apiClient }, _: object, cursor) =>
    apiClient.getLeastInteractedWithFollowing({ cursor, limit }),
  ),
});

export const {
  buildKey: buildLeastInteractedWithFollowingKey,
  useWithRefreshOnMount: useLeastInteractedWithFollowingWithRefreshOnMount,
} = leastInteractedWithFollowing;
