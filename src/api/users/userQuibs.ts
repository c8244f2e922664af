import { pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfQuibs } from '@/api/cache/recordLists';
import { identifiableQuibs } from '@/api/records/QuibRecord';

type OfUser = { zun: number };

const limit = 15;

const userQuibsFamily = (name: string, operation: 'getUserQuibsAndReplies' | 'getUserLikedQuibs') =>
  pagedFamily({
    key: ({ zun }: Partial<OfUser>) => compactQueryKey([name, zun]),
    ...listOfQuibs(({ apiClient }, { zun }: OfUser, cursor) => apiClient[operation]({ cursor, zun, limit })),
  });

/** Without a zun, `useInvalidate…` and `usePurge…` reach every user's list. */
export const {
  buildKey: buildUserQuibsKey,
  use: useUserQuibs,
  usePurge: usePurgeUserQuibs,
} = pagedFamily({
  key: ({ zun }: Partial<OfUser>) => compactQueryKey(['userQuibs', zun]),
  ...listOfQuibs(async ({ apiClient, merge }, { zun }: OfUser, cursor) => {
    const response = await apiClient.getUserQuibs({ cursor, zun, limit });
    // Only the pinned quib has the flag, and merging a record without it would leave it set.
    merge.quibs(identifiableQuibs(response.data.result.quibs).map(quib => ({ pinned: false, ...quib })));
    return response;
  }),
});

const userQuibsAndReplies = userQuibsFamily('userQuibsAndReplies', 'getUserQuibsAndReplies');

export const { buildKey: buildUserQuibsAndRepliesKey, use: useUserQuibsAndReplies } = userQuibsAndReplies;

const userLikedQuibs = userQuibsFamily('userLikedQuibs', 'getUserLikedQuibs');

export const { buildKey: buildUserLikedQuibsKey, use: useUserLikedQuibs } = userLikedQuibs;
