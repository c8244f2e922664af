import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { apiChannelKeyExtractor } from './channelLists';

type Suggestions = { currentChannelKey?: string };

/** Channels to follow next: a few beside the given channel, or a longer list without one. */
export const suggestedChannels = pagedFamily({
  key: ({ currentChannelKey }: Suggestions) => compactQueryKey(['suggestedChannels', currentChannelKey]),
  fetch: async ({ apiClient, merge }: FamilyTools, { currentChannelKey }: Suggestions, cursor) => {
    const limit = currentChannelKey ? 4 : 10;
    const { data } = await apiClient.discoverChannels({ currentChannelKey, cursor, limit });
    merge.channels(data.result.channels);
    return data;
  },
  itemsOf: page => page.result.channels,
  idOf: apiChannelKeyExtractor,
});
