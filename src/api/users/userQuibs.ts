import { pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfQuibs } from '@/api/cache/recordLists';

type OfUser = { zun: number };

const userQuibsFamily = (
  name: string,
  operation: 'getUserQuibs' | 'getUserQuibsAndReplies' | 'getUserLikedQuibs',
) =>
  pagedFamily({
    key: ({ zun }: Partial<OfUser>) => compactQueryKey([name, zun]),
    ...listOfQuibs(({ apiClient }, { zun }: OfUser, cursor) =>
      apiClient[operation]({ cursor, zun, limit: 15 }),
    ),
  });

/** Without a zun, `useInvalidate…` and `usePurge…` reach every user's list. */
export const {
  buildKey: buildUserQuibsKey,
  use: useUserQuibs,
  usePurge: usePurgeUserQuibs,
} = userQuibsFamily('userQuibs', 'getUserQuibs');

const userQuibsAndReplies = userQuibsFamily('userQuibsAndReplies', 'getUserQuibsAndReplies');

export const { buildKey: buildUserQuibsAndRepliesKey, use: useUserQuibsAndReplies } = userQuibsAndReplies;

const userLikedQuibs = userQuibsFamily('userLikedQuibs', 'getUserLikedQuibs');

export const { buildKey: buildUserLikedQuibsKey, use: useUserLikedQuibs } = userLikedQuibs;
