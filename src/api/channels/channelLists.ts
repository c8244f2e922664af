import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import type { StandardizedPage } from '@/api/cache/pages';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfChannels, listOfUsers } from '@/api/cache/recordLists';
import type { HighlightedChannels } from '@/api/operations/channels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';

const limit = 15;
const oneDay = 86_400_000;

export const apiChannelKeyExtractor = ({ key }: ChannelRecord) => key;

/** Channels that the viewer might like to follow. */
export const { useWithRefreshOnMount: useDiscoverChannelsWithRefreshOnMount } = pagedFamily({
  key: () => ['discoverChannels'],
  ...listOfChannels(({ apiClient }, _: object, cursor) => apiClient.discoverChannels({ cursor, limit })),
});

export const {
  buildKey: buildHighlightedChannelsKey,
  use: useHighlightedChannels,
  usePrefetch: usePrefetchHighlightedChannels,
  usePurge: usePurgeHighlightedChannels,
} = recordFamily<HighlightedChannels>({
  key: () => ['highlightedChannels'],
  fetch: async ({ apiClient, merge }) => {
    const { result } = (await apiClient.getHighlightedChannels()).data;
    merge.channels(result.channels);
    return result;
  },
  options: { staleTime: oneDay, gcTime: oneDay },
});

export type UserChannelCategory = 'follow' | 'member' | 'moderate';
type UserChannels = { zun: number; category: UserChannelCategory };

/** A user's channels in one category. */
export const {
  buildKey: buildUserChannelsForCategoryKey,
  useWithRefreshOnMount: useUserChannelsForCategoryWithRefreshOnMount,
  usePrefetch: usePrefetchUserChannelsForCategory,
} = pagedFamily({
  key: ({ zun, category }: Partial<UserChannels>) =>
    compactQueryKey(['userChannelsForCategory', zun, category]),
  fetch: async (
    { apiClient, merge }: FamilyTools,
    { zun, category }: UserChannels,
    cursor,
  ): Promise<StandardizedPage<ChannelRecord>> => {
    const { result, next } = (await apiClient.getUserChannels({ zun, category, cursor, limit })).data;
    merge.channels(result.channels);
    return { items: result.channels, next };
  },
  itemsOf: page => page.items,
  idOf: apiChannelKeyExtractor,
});

type Following = { forComposer: boolean };

const userFollowingChannels = pagedFamily({
  key: ({ forComposer }: Partial<Following>) => compactQueryKey(['userFollowingChannels', forComposer]),
  ...listOfChannels(({ apiClient }, { forComposer }: Following, cursor) =>
    apiClient.getUserQuibableChannels({ forComposer, cursor, limit: 50 }),
  ),
});

/** The channels that the viewer follows or, for the composer, may post in. */
export const {
  buildKey: buildUserFollowingChannelsKey,
  use: useUserFollowingChannels,
  useNonSuspense: useNonSuspenseUserFollowingChannels,
} = userFollowingChannels;

export const usePrefetchUserFollowingChannels = () => {
  'use memo';
  const prefetch = userFollowingChannels.usePrefetch();
  return ({
    forComposer,
    shouldSkipIfRecentlyPrefetched = true,
  }: Following & { shouldSkipIfRecentlyPrefetched?: boolean }) =>
    prefetch({ forComposer, shouldSkipIfRecentlyPrefetched });
};

type ChannelFollowersYouKnow = { channelKey: string; limit: number };

/** Those followers of a channel whom the viewer follows. */
export const { usePrefetch: usePrefetchChannelFollowersYouKnow } = pagedFamily({
  key: ({ channelKey, limit }: Partial<ChannelFollowersYouKnow>) =>
    compactQueryKey(['channelFollowersYouKnow', channelKey, limit]),
  ...listOfUsers(({ apiClient }, { channelKey, limit }: ChannelFollowersYouKnow, cursor) =>
    apiClient.getChannelFollowersYouKnow({ channelKey, limit, cursor }),
  ),
});
