import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { ResponseOf } from '@/api/operations/operations';
import type { UserRecord } from '@/api/records/UserRecord';
import { defaultLimit, searchOptions } from './searchOptions';

type UserSearch = {
  q: string;
  limit?: number;
  excludeSelf?: boolean;
  /** Users to list first when they match. */
  prioritizeZuns?: readonly number[];
  /** Asks for `viewerContext.canSendDirectQuibs` on each user. */
  includeDirectQuibAbility?: boolean;
};

const {
  buildKey: buildSearchUsersKey,
  buildFetcher: buildSearchUsersFetcher,
  use: useSearch,
  useFlatData: useFlatSearchUsersData,
  useNonSuspense: useNonSuspenseSearch,
  useInvalidate: useInvalidateSearchUsers,
} = pagedFamily({
  key: ({ q, limit, prioritizeZuns, includeDirectQuibAbility, excludeSelf }: Partial<UserSearch>) =>
    compactQueryKey([
      'searchUsers',
      q,
      limit,
      prioritizeZuns?.join(','),
      includeDirectQuibAbility ? 'includeDirectQuibAbility' : undefined,
      excludeSelf ? 'excludeSelf' : undefined,
    ]),
  fetch: async (
    { apiClient, merge }: FamilyTools,
    search: UserSearch,
    cursor,
  ): Promise<ResponseOf<'searchUsers'>> => {
    if (!search.q.trim()) return { result: { users: [] } };
    const { data } = await apiClient.searchUsers({
      cursor,
      q: search.q,
      excludeSelf: search.excludeSelf ?? false,
      prioritizeZuns: search.prioritizeZuns?.join(','),
      limit: search.limit ?? defaultLimit,
      includeDirectQuibAbility: search.includeDirectQuibAbility ?? false,
    });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: (user: UserRecord) => user.zun,
  options: searchOptions,
});

export { buildSearchUsersFetcher, buildSearchUsersKey, useFlatSearchUsersData, useInvalidateSearchUsers };

/** Suspends for each new text: pass a deferred one while the user types. */
export const useSearchUsers = ({ limit = defaultLimit, ...search }: UserSearch) =>
  useSearch({ ...search, limit });

export const useNonSuspenseSearchUsers = ({ limit = defaultLimit, ...search }: UserSearch) =>
  useNonSuspenseSearch({ ...search, limit });
