import { pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfChannels } from '@/api/cache/recordLists';

type Suggestions = { currentChannelKey?: string };

/** Channels to follow next: a few beside the given channel, or a longer list without one. */
export const suggestedChannels = pagedFamily({
  key: ({ currentChannelKey }: Suggestions) => compactQueryKey(['suggestedChannels', currentChannelKey]),
  ...listOfChannels(({ apiClient }, { currentChannelKey }: Suggestions, cursor) => {
    const limit = currentChannelKey ? 4 : 10;
    return apiClient.discoverChannels({ currentChannelKey, cursor, limit });
  }),
});
