import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { compactQueryKey } from '@/api/cache/queryKey';
import { cacheHook } from '@/api/cache/useBound';
import type { QuibRecord } from '@/api/records/QuibRecord';

type OfUser = { zun: number };

const userQuibsFamily = (
  name: string,
  operation: 'getUserQuibs' | 'getUserQuibsAndReplies' | 'getUserLikedQuibs',
) =>
  pagedFamily({
    key: ({ zun }: Partial<OfUser>) => compactQueryKey([name, zun]),
    fetch: async ({ apiClient, merge }: FamilyTools, { zun }: OfUser, cursor) => {
      const { data } = await apiClient[operation]({ cursor, zun, limit: 15 });
      merge.quibs(data.result.quibs);
      return data;
    },
    itemsOf: page => page.result.quibs,
    // A list can hold both a quib and its author's requib of it.
    idOf: ({ hash, requib }: QuibRecord) => `${hash}:${!!requib}`,
  });

/** Without a zun, `useInvalidate…` and `usePurge…` reach every user's list. */
export const {
  buildKey: buildUserQuibsKey,
  buildFetcher: buildUserQuibsFetcher,
  use: useUserQuibs,
  useInvalidate: useInvalidateUserQuibs,
  usePrefetch: usePrefetchUserQuibs,
  usePurge: usePurgeUserQuibs,
  useRefreshFirstPage: useRefreshUserQuibsFirstPage,
} = userQuibsFamily('userQuibs', 'getUserQuibs');

export const {
  buildKey: buildUserQuibsAndRepliesKey,
  buildFetcher: buildUserQuibsAndRepliesFetcher,
  use: useUserQuibsAndReplies,
  useInvalidate: useInvalidateUserQuibsAndReplies,
  usePrefetch: usePrefetchUserQuibsAndReplies,
  usePurge: usePurgeUserQuibsAndReplies,
} = userQuibsFamily('userQuibsAndReplies', 'getUserQuibsAndReplies');

export const {
  buildKey: buildUserLikedQuibsKey,
  buildFetcher: buildUserLikedQuibsFetcher,
  use: useUserLikedQuibs,
  useWithRefreshOnMount: useUserLikedQuibsWithRefreshOnMount,
  useInvalidate: useInvalidateUserLikedQuibs,
  usePrefetch: usePrefetchUserLikedQuibs,
} = userQuibsFamily('userLikedQuibs', 'getUserLikedQuibs');

export const useInvalidateAllUserQuibs = cacheHook(queryClient =>
  invalidate(queryClient, buildUserQuibsKey()),
);

export const useInvalidateAllUserQuibsAndReplies = cacheHook(queryClient =>
  invalidate(queryClient, buildUserQuibsAndRepliesKey()),
);
