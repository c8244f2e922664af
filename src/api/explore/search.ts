import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfChannels, listOfQuibs } from '@/api/cache/recordLists';
import { requireResult } from '@/api/client/requireResult';
import type { UserRecord } from '@/api/records/UserRecord';
import { defaultLimit, searchOptions } from './searchOptions';

type Search = { q: string; limit?: number };

const { use: useQuibs, useNonSuspense: useNonSuspenseQuibs } = pagedFamily({
  key: ({ q, limit }: Partial<Search>) => compactQueryKey(['searchQuibs', q, limit]),
  ...listOfQuibs(({ apiClient }, { q, limit }: Required<Search>, cursor) =>
    apiClient.searchQuibs({ cursor, q, limit }),
  ),
  options: searchOptions,
});

/** `q` may start with "ticker:" and end with " sort:recent". */
export const useSearchQuibs = ({ q, limit = defaultLimit }: Search) => useQuibs({ q, limit });

export const useSearchQuibsWithoutSuspense = ({ q, limit = defaultLimit }: Search) =>
  useNonSuspenseQuibs({ q, limit });

type ChannelSearch = Search & { prioritizeFollowed?: boolean; forComposer?: boolean };

const { useNonSuspense: useChannels } = pagedFamily({
  key: ({ q, limit, prioritizeFollowed }: Partial<ChannelSearch>) =>
    compactQueryKey(['searchChannels', q, limit, prioritizeFollowed]),
  ...listOfChannels(({ apiClient }, search: Required<ChannelSearch>, cursor) =>
    apiClient.searchChannels({ cursor, ...search }),
  ),
  options: searchOptions,
});

/** Doesn't suspend. */
export const useSearchChannels = ({
  q,
  limit = defaultLimit,
  prioritizeFollowed = false,
  forComposer = false,
}: ChannelSearch) => useChannels({ q, prioritizeFollowed, forComposer, limit });

type SummarySearch = {
  q: string;
  maxChannels: number;
  maxUsers: number;
  addFollowersYouKnowContext?: boolean;
};

const { useNonSuspense: useSummary } = recordFamily({
  key: ({ q, maxChannels, maxUsers, addFollowersYouKnowContext }: Partial<SummarySearch>) =>
    compactQueryKey(['searchSummary', q, maxChannels, maxUsers, addFollowersYouKnowContext]),
  fetch: async ({ apiClient, merge }: FamilyTools, search: SummarySearch) => {
    const { data } = await apiClient.searchSummary(search);
    merge.channels(data.result.channels);
    merge.users(data.result.users);
    return data;
  },
  options: searchOptions,
});

/** A few users and channels for search-as-you-type. Doesn't suspend, and is idle for the empty text. */
export const useSearchSummary = ({ addFollowersYouKnowContext = false, ...search }: SummarySearch) =>
  useSummary({ ...search, addFollowersYouKnowContext }, { enabled: search.q !== '' });

export const { use: useSearchUsersForStarterPacks } = pagedFamily({
  key: ({ search }: { search?: string }) => compactQueryKey(['searchUsersForStarterPacks', search]),
  fetch: async ({ apiClient }: FamilyTools, { search }: { search: string }, cursor) => {
    const response = await apiClient.searchUsersForStarterPacks({ cursor, search, limit: 15 });
    return requireResult('searchUsersForStarterPacks', response, 'users');
  },
  itemsOf: page => page.result.users,
  idOf: (user: UserRecord) => user.zun,
  options: { staleTime: 3_600_000 },
});
