import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { searchOptions } from '@/api/explore/searchOptions';
import type { DirectQuibConversation, DirectQuibInboxCategory } from '@/api/records/DirectQuibConversation';

type InboxSearch = { q: string; category: DirectQuibInboxCategory; limit?: number };

export const { useNonSuspense: useSearchDirectQuibInbox } = pagedFamily({
  key: ({ q, category }: Partial<InboxSearch>) => compactQueryKey(['searchDirectQuibInbox', q, category]),
  fetch: async ({ apiClient, merge }: FamilyTools, { q, category, limit = 25 }: InboxSearch, cursor) => {
    const { data } = await apiClient.searchDirectQuibInbox({ q, category, cursor, limit });
    merge.conversations(data.result.conversations);
    return data;
  },
  itemsOf: page => page.result.conversations,
  idOf: (conversation: DirectQuibConversation) => conversation.conversationId,
  options: searchOptions,
});
