import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { UserRecord } from '@/api/records/UserRecord';

type Search = { q: string; excludeZuns?: readonly number[] };

/** The people to choose from when starting a conversation or adding members. */
export const { useNonSuspense: useDirectQuibUsers } = pagedFamily({
  key: ({ q, excludeZuns }: Partial<Search>) =>
    compactQueryKey(['directQuibUsers', q, excludeZuns?.join(',')]),
  fetch: async ({ apiClient, merge }: FamilyTools, { q, excludeZuns }: Search, cursor) => {
    const { data } = await apiClient.getDirectQuibUsers({
      q,
      excludeZuns: excludeZuns?.join(','),
      cursor,
      limit: 15,
      vNext: true,
    });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: (user: UserRecord) => user.zun,
});
