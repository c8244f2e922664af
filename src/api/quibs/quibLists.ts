/*
 * Builds the paged lists tied to quibs: the viewer's bookmarks, and the likes, quotes and
 * requibbers of one quib. A fetch loads a page by cursor, merges the quibs or users in it into the
 * shared caches, and returns the page for the list itself. `itemsOf` and `idOf` then tell the
 * family where a page's items are and what identifies them.
 */
import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfUsers } from '@/api/cache/recordLists';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { UserRecord } from '@/api/records/UserRecord';

const limit = 15;

type OfQuib = { quibHash: string };

const quibsById = { idOf: (quib: QuibRecord) => quib.hash };

const bookmarkedQuibs = pagedFamily({
  key: () => ['bookmarkedQuibs'],
  fetch: async ({ apiClient, merge }, _: object, cursor) => {
    const { data } = await apiClient.getBookmarkedQuibs({ cursor, limit });
    // Merging here lets other screens, and the optimistic edits, work on the same records.
    merge.quibs(data.result.bookmarks);
    return data;
  },
  itemsOf: page => page.result.bookmarks,
  ...quibsById,
});

export const {
  buildKey: buildBookmarkedQuibsKey,
  useWithRefreshOnMount: useBookmarkedQuibsWithRefreshOnMount,
} = bookmarkedQuibs;

/**
 * The key accepts a missing hash, but the fetch requires one.
 */
export const { useWithRefreshOnMount: useQuibLikesWithRefreshOnMount } = pagedFamily({
  key: ({ quibHash }: Partial<OfQuib>) => compactQueryKey(['quibLikes', quibHash]),
  fetch: async ({ apiClient, merge }: FamilyTools, { quibHash }: OfQuib, cursor) => {
    const { data } = await apiClient.getQuibLikes({ cursor, quibHash, limit });
    // A like is not a user record, so the reactor is taken out of each one before merging.
    merge.users(data.result.likes.map(like => like.reactor));
    return data;
  },
  itemsOf: page => page.result.likes,
  // Likes carry no id here; the reactor's zun serves as one.
  idOf: (like: { reactor: UserRecord }) => like.reactor.zun,
});

export const { useWithRefreshOnMount: useQuibQuotesWithRefreshOnMount } = pagedFamily({
  key: ({ quibHash }: Partial<OfQuib>) => compactQueryKey(['quibQuotes', quibHash]),
  fetch: async ({ apiClient, merge }: FamilyTools, { quibHash }: OfQuib, cursor) => {
    const { data } = await apiClient.getQuibQuotes({ quibHash, cursor, limit });
    merge.quibs(data.result.quotes);
    return data;
  },
  itemsOf: page => page.result.quotes,
  ...quibsById,
});

export const { useWithRefreshOnMount: useQuibRequibbersWithRefreshOnMount } = pagedFamily({
  key: ({ quibHash }: Partial<OfQuib>) => compactQueryKey(['quibRequibbers', quibHash]),
  ...listOfUsers(({ apiClient }, { quibHash }: OfQuib, cursor) =>
    apiClient.getQuibRequibbers({ quibHash, cursor, limit }),
  ),
});
