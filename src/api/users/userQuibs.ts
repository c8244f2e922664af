import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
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
  use: useUserQuibs,
  usePurge: usePurgeUserQuibs,
} = userQuibsFamily('userQuibs', 'getUserQuibs');

const userQuibsAndReplies = userQuibsFamily('userQuibsAndReplies', 'getUserQuibsAndReplies');

export const { buildKey: buildUserQuibsAndRepliesKey, use: useUserQuibsAndReplies } = userQuibsAndReplies;

const userLikedQuibs = userQuibsFamily('userLikedQuibs', 'getUserLikedQuibs');

export const { buildKey: buildUserLikedQuibsKey, use: useUserLikedQuibs } = userLikedQuibs;
