import type { InfiniteData, QueryClient } from '@tanstack/react-query';
import { editQueryData } from '@/api/cache/editQueryData';
import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { useFlatStandardizedPaginatedResults } from '@/api/cache/pagedReaders';
import {
  removeItemFromPaginatedResultCaches,
  type StandardizedPage,
  updateItemInPaginatedResultCaches,
} from '@/api/cache/pages';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { Result } from '@/api/operations/operation';
import type { ChannelRole, ChannelUser } from '@/api/records/ChannelUser';

export const apiChannelUserKeyExtractor = ({ user }: ChannelUser) => String(user.zun);

type List = { channelKey: string; query: string; limit: number };
type ListRequest = Pick<List, 'channelKey'> & Partial<List>;
type Page = StandardizedPage<ChannelUser>;

export const channelUsersPageSize = 20;

const withDefaults = ({ channelKey, query = '', limit = channelUsersPageSize }: ListRequest): List => ({
  channelKey,
  query,
  limit,
});

const toPage = ({ data }: { data: Result<{ users: ChannelUser[] }> }): Page => ({
  items: data.result.users.filter(entry => entry?.user),
  next: data.next,
});

const common = {
  itemsOf: (page: Page) => page.items,
  idOf: apiChannelUserKeyExtractor,
  options: { staleTime: 0 },
};

type UsersList = List & { filterToMembers: boolean };

const channelUsers = pagedFamily({
  ...common,
  key: ({ channelKey, filterToMembers, query, limit }: Partial<UsersList>) =>
    compactQueryKey(['channelUsers', channelKey, filterToMembers, query, limit]),
  fetch: async ({ apiClient }: FamilyTools, list: UsersList, cursor) =>
    toPage(await apiClient.getChannelUsers({ ...list, cursor })),
});

const usersForInvite = pagedFamily({
  ...common,
  key: ({ channelKey, query, limit }: Partial<List>) =>
    compactQueryKey(['channelUsersForInvite', channelKey, query, limit]),
  fetch: async ({ apiClient }: FamilyTools, list: List, cursor) =>
    toPage(await apiClient.getChannelUsersForInvite({ ...list, cursor })),
});

type ManagementList = List & { role?: ChannelRole };

const usersForManagement = pagedFamily({
  ...common,
  key: ({ channelKey, query, role, limit }: Partial<ManagementList>) =>
    compactQueryKey(['channelUsersForManagement', channelKey, query, role, limit]),
  fetch: async ({ apiClient }: FamilyTools, list: ManagementList, cursor) =>
    toPage(await apiClient.getChannelUsersForManagement({ ...list, cursor })),
  options: { ...common.options, persist: 'never' },
});

const bannedUsers = pagedFamily({
  ...common,
  key: ({ channelKey, query, limit }: Partial<List>) =>
    compactQueryKey(['channelBannedUsers', channelKey, query, limit]),
  fetch: async ({ apiClient }: FamilyTools, list: List, cursor) =>
    toPage(await apiClient.getChannelBannedUsers({ ...list, cursor })),
});

export const buildChannelUsersKey = channelUsers.buildKey;
const buildChannelUsersForInviteKey = usersForInvite.buildKey;
export const buildChannelUsersForManagementKey = usersForManagement.buildKey;

export const buildChannelBannedUsersKey = bannedUsers.buildKey;

type Search = Pick<ListRequest, 'channelKey' | 'query'>;

const buildChannelMembersKey = (search: Search) => buildChannelUsersKey({ ...search, filterToMembers: true });

/** Someone who joins between two page loads shifts the list, so a user can come twice. */
const useWithoutRepeats = <Query extends { data: { pages: Page[] } | undefined }>(query: Query) => ({
  ...query,
  flatData: useFlatStandardizedPaginatedResults({ data: query.data, uniqBy: apiChannelUserKeyExtractor }),
});

const useUsers = channelUsers.useNonSuspense;
const useUsersForInvite = usersForInvite.useNonSuspense;
const useUsersForManagement = usersForManagement.useNonSuspense;
const useBannedUsers = bannedUsers.useNonSuspense;

/** The channel's members, or else its followers. */
export const useChannelUsers = ({ filterToMembers, ...list }: ListRequest & { filterToMembers: boolean }) =>
  useWithoutRepeats(useUsers({ ...withDefaults(list), filterToMembers }));

export const useChannelUsersForInvite = (list: ListRequest) =>
  useWithoutRepeats(useUsersForInvite(withDefaults(list)));

export const useChannelUsersForManagement = ({ role, ...list }: ListRequest & { role?: ChannelRole }) =>
  useWithoutRepeats(useUsersForManagement({ ...withDefaults(list), role }));

export const useChannelBannedUsers = (list: ListRequest) =>
  useWithoutRepeats(useBannedUsers(withDefaults(list)));

export type ChannelUsersQuery = ReturnType<typeof useChannelUsers>;

/** The lists whose entries show a user's relation to the channel. */
export const channelUserListKeys = (channelKey: string) => [
  buildChannelUsersKey({ channelKey }),
  buildChannelUsersForManagementKey({ channelKey }),
  buildChannelUsersForInviteKey({ channelKey }),
];

type CachedChannel = { queryClient: QueryClient; channelKey: string };

const invalidateChannelUsersQueries = ({ queryClient, channelKey }: CachedChannel) => {
  for (const queryKey of channelUserListKeys(channelKey)) void invalidate(queryClient, queryKey);
};

/**
 * Call it before an optimistic edit of the user's entries. The undo puts them back, then refetches the lists; a
 * refetch alone would leave the edit standing while offline.
 */
export const prepareChannelUserUndo = ({ queryClient, channelKey, zun }: CachedChannel & { zun: number }) => {
  const lists = channelUserListKeys(channelKey).flatMap(queryKey =>
    queryClient.getQueriesData<InfiniteData<Page>>({ queryKey }),
  );
  const restorePage = (page: Page, earlier: ChannelUser[] = []) => {
    const entry = earlier.find(({ user }) => user.zun === zun);
    if (!entry) return page;
    const items = [...page.items];
    const index = items.findIndex(({ user }) => user.zun === zun);
    if (index < 0) items.splice(earlier.indexOf(entry), 0, entry);
    else items[index] = entry;
    return { ...page, items };
  };
  return () => {
    for (const [queryKey, earlier] of lists)
      editQueryData<InfiniteData<Page>>(queryClient, queryKey, list => ({
        ...list,
        pages: list.pages.map((page, at) => restorePage(page, earlier?.pages[at]?.items)),
      }));
    invalidateChannelUsersQueries({ queryClient, channelKey });
  };
};

/** The follower and invite lists keep the user. */
export const removeChannelMemberFromCache = ({
  queryClient,
  channelKey,
  zun,
}: CachedChannel & { zun: number }) => {
  for (const queryKey of [
    buildChannelMembersKey({ channelKey }),
    buildChannelUsersForManagementKey({ channelKey }),
  ])
    removeItemFromPaginatedResultCaches({
      queryClient,
      queryKey,
      keyExtractor: apiChannelUserKeyExtractor,
      removeKey: String(zun),
    });
};

export const updateChannelUserInCache = ({
  queryClient,
  channelKey,
  zun,
  update,
}: CachedChannel & { zun: number; update: (channelUser: ChannelUser) => ChannelUser }) => {
  for (const queryKey of channelUserListKeys(channelKey))
    updateItemInPaginatedResultCaches({
      queryClient,
      queryKey,
      keyExtractor: apiChannelUserKeyExtractor,
      updateKey: String(zun),
      update,
    });
};
