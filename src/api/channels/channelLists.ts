import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import type { StandardizedPage } from '@/api/cache/pages';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { HighlightedChannels } from '@/api/operations/channels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';

const limit = 15;
const oneDay = 86_400_000;

export const apiChannelKeyExtractor = ({ key }: ChannelRecord) => key;

/** Channels that the viewer might like to follow. */
export const { useWithRefreshOnMount: useDiscoverChannelsWithRefreshOnMount } = pagedFamily({
  key: () => ['discoverChannels'],
  fetch: async ({ apiClient, merge }, _: object, cursor) => {
    const { data } = await apiClient.discoverChannels({ cursor, limit });
    merge.channels(data.result.channels);
    return data;
  },
  itemsOf: page => page.result.channels,
  idOf: apiChannelKeyExtractor,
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
  fetch: async ({ apiClient, merge }: FamilyTools, { forComposer }: Following, cursor) => {
    const { data } = await apiClient.getUserQuibableChannels({ forComposer, cursor, limit: 50 });
    merge.channels(data.result.channels);
    return data;
  },
  itemsOf: page => page.result.channels,
  idOf: apiChannelKeyExtractor,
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
  fetch: async (
    { apiClient, merge }: FamilyTools,
    { channelKey, limit }: ChannelFollowersYouKnow,
    cursor,
  ) => {
    const { data } = await apiClient.getChannelFollowersYouKnow({ channelKey, limit, cursor });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: user => user.zun,
});
