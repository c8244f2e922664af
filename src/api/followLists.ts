import { type FamilyTools, pagedFamily, useOperation } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { useQueryWithRefreshOnMount } from '@/api/cache/refresh';
import type { UserRecord } from '@/api/records/UserRecord';

const limit = 15;

type OfUser = { zun: number };

const zunOf = ({ zun }: UserRecord) => zun;

const followers = pagedFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['followers', zun]),
  fetch: async ({ apiClient, merge }: FamilyTools, { zun }: OfUser, cursor) => {
    const { data } = await apiClient.getFollowers({ cursor, zun, limit });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: zunOf,
});

const following = pagedFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['following', zun]),
  fetch: async ({ apiClient, merge }: FamilyTools, { zun }: OfUser, cursor) => {
    const { data } = await apiClient.getFollowing({ cursor, zun, limit });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: zunOf,
});

/** Searches order users by whom the viewer follows, so they age together with the lists. */
const invalidateWithSearches =
  (buildKey: (user: OfUser) => readonly unknown[]) =>
  ({ queryClient }: FamilyTools) =>
  ({ zun }: OfUser) =>
    Promise.all([
      queryClient.invalidateQueries({ queryKey: buildKey({ zun }) }),
      queryClient.invalidateQueries({ queryKey: ['searchUsers'] }),
    ]);

export const {
  buildKey: buildFollowersKey,
  buildFetcher: buildFollowersFetcher,
  use: useFollowers,
  usePrefetch: usePrefetchFollowers,
} = followers;

const bindInvalidateFollowers = invalidateWithSearches(buildFollowersKey);
export const useInvalidateFollowers = () => useOperation(bindInvalidateFollowers);

export const useFollowersWithRefreshOnMount = (user: OfUser) => {
  const invalidate = useInvalidateFollowers();
  return useQueryWithRefreshOnMount({
    initialValue: useFollowers(user),
    invalidate: () => invalidate(user),
    queryKey: buildFollowersKey(user),
  });
};

export const {
  buildKey: buildFollowingKey,
  buildFetcher: buildFollowingFetcher,
  use: useFollowing,
  usePrefetch: usePrefetchFollowing,
} = following;

const bindInvalidateFollowing = invalidateWithSearches(buildFollowingKey);
export const useInvalidateFollowing = () => useOperation(bindInvalidateFollowing);

export const useFollowingWithRefreshOnMount = (user: OfUser) => {
  const invalidate = useInvalidateFollowing();
  return useQueryWithRefreshOnMount({
    initialValue: useFollowing(user),
    invalidate: () => invalidate(user),
    queryKey: buildFollowingKey(user),
  });
};

type FollowersYouKnow = OfUser & { limit: number };

export const {
  buildKey: buildFollowersYouKnowKey,
  buildFetcher: buildFollowersYouKnowFetcher,
  use: useFollowersYouKnow,
  useWithRefreshOnMount: useFollowersYouKnowWithRefreshOnMount,
  useInvalidate: useInvalidateFollowersYouKnow,
  usePrefetch: usePrefetchFollowersYouKnow,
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

/** Whom the viewer follows without ever having reacted or replied to them. */
export const {
  buildKey: buildLeastInteractedWithFollowingKey,
  buildFetcher: buildLeastInteractedWithFollowingFetcher,
  use: useLeastInteractedWithFollowing,
  useWithRefreshOnMount: useLeastInteractedWithFollowingWithRefreshOnMount,
  useInvalidate: useInvalidateLeastInteractedWithFollowing,
} = pagedFamily({
  key: () => ['leastInteractedWithFollowing'],
  fetch: async ({ apiClient, merge }, _: object, cursor) => {
    const { data } = await apiClient.getLeastInteractedWithFollowing({ cursor, limit });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: zunOf,
});
