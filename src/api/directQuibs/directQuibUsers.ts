/*
 * Searches page by page for users by text, leaving out those already chosen.
 */
import { pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfUsers } from '@/api/cache/recordLists';

type Search = { q: string; excludeZuns?: readonly number[] };

/** The people to choose from when starting a conversation or adding members. */
export const { useNonSuspense: useDirectQuibUsers } = pagedFamily({
  // Joining turns `[1, 2]` into `1,2`, so a new array with the same numbers in the same order
  // gives the same key.
  key: ({ q, excludeZuns }: Partial<Search>) =>
    compactQueryKey(['directQuibUsers', q, excludeZuns?.join(',')]),
  ...listOfUsers(({ apiClient }, { q, excludeZuns }: Search, cursor) =>
    apiClient.getDirectQuibUsers({
      q,
      excludeZuns: excludeZuns?.join(','),
      cursor,
      limit: 15,
      vNext: true,
    }),
  ),
});
