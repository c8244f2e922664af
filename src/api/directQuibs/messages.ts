/*
 * Loads the messages of a conversation and holds them in three kinds of cache entry: the main list
 * that pages both ways, a page around one message under its own key, and a short page of recent
 * messages. Fetched pages go through one shared check before they are cached. The two swap hooks
 * copy an entry that is already cached into the main list, so a jump shows at once, and a later
 * refetch continues from the page param they leave there. A swap never fetches, so the prefetch or
 * ensure hooks have to run before it.
 */
import { type QueryClient, useInfiniteQuery } from '@tanstack/react-query';
import { type FamilyTools, recordFamily, useFamilyTools, useOperation } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { dropNonRecords, sharePagesByItem } from '@/api/cache/pages';
import { registerQueryDefaults } from '@/api/cache/queryDefaults';
import { compactQueryKey } from '@/api/cache/queryKey';
import { checkIfRecentlyPrefetched, useQueryWithRefreshOnMount } from '@/api/cache/refresh';
import type { ApiResponse } from '@/api/client/AbstractVellomireApiClient';
import { isHandledFetchError } from '@/api/client/apiErrors';
import { requireResult } from '@/api/client/requireResult';
import {
  DEFAULT_TIMEOUT_DIRECT_QUIB_CONVERSATION_MESSAGES,
  DEFAULT_TIMEOUT_DIRECT_QUIB_CONVERSATION_RECENT_MESSAGES,
} from '@/api/client/timeouts';
import type { OperationName } from '@/api/operations/operations';
import type { OfConversation } from './conversations';
import { newerCursor, olderCursor } from './messageCursor';
import {
  type MessagePages,
  type MessagesPage,
  type MessagesPageParam,
  messagesOf,
  showsNewest,
} from './messagePages';

/**
 * `limit` isn't part of the query keys, so lists that differ only in it share one cache entry.
 */
type MessageList = OfConversation & { messageId?: string; limit?: number };

/** `onCreateFallback` is the content of a conversation that the backend doesn't have yet. */
type MainList = MessageList & { onCreateFallback?: MessagesPage['result'] };

/**
 * Applies to the main list only. The historical fetcher passes `limit` on as given, also when it
 * is undefined.
 */
const defaultLimit = 15;
/**
 * Caps the count taken from the cache, not a `limit` that the caller sets.
 */
const maxLimit = 100;
/**
 * The refetch after a swap of 16 messages asks for 16 again, since `firstPageLimit` prefers the
 * held count to the default of 15.
 */
const recentMessagesToSwapIn = 16;

export const buildDirectQuibConversationMessagesKey = ({
  conversationId,
  messageId,
}: Partial<MessageList> = {}) =>
  compactQueryKey(['directQuibConversationMessages', conversationId, messageId]);

/**
 * The root differs from the main list's, so a page around a message is kept beside that list until
 * a swap copies it over.
 */
export const buildDirectQuibConversationHistoricalMessagesKey = ({
  conversationId,
  messageId,
}: Partial<MessageList> = {}) =>
  compactQueryKey(['directQuibConversationHistoricalMessages', conversationId, messageId]);

const mainKey = buildDirectQuibConversationMessagesKey;
const historicalKey = buildDirectQuibConversationHistoricalMessagesKey;

const itemsOf = (page: MessagesPage) => page.result.messages;

// Messages are identified by id because their index shifts whenever a newer one is put in front.
for (const queryKey of [mainKey(), historicalKey()]) {
  registerQueryDefaults(queryKey, {
    persist: 'never',
    structuralSharing: sharePagesByItem(itemsOf, message => message.messageId),
  });
}

/**
 * The fallback of a new conversation is the one page of the main fetcher that doesn't pass through
 * here.
 */
const requirePage = (name: OperationName, response: ApiResponse<MessagesPage>) =>
  dropNonRecords(requireResult(name, response, 'messages'), itemsOf);

/** A refetch asks for as many messages as the first page holds, or the list would shrink under the reader. */
const firstPageLimit = (queryClient: QueryClient, list: MessageList) => {
  const held = queryClient.getQueryData<MessagePages>(mainKey(list))?.pages[0]?.result.messages.length ?? 0;
  // With the default limit, 5 held messages give 15, 40 give 40 and 130 give 100. An empty cache
  // counts as 0 and gives 15.
  return Math.max(list.limit ?? defaultLimit, Math.min(held, maxLimit));
};

const buildDirectQuibConversationMessagesFetcher =
  ({ apiClient, queryClient }: FamilyTools, list: MainList) =>
  async ({ pageParam }: { pageParam: MessagesPageParam }): Promise<MessagesPage> => {
    const { conversationId, messageId, limit = defaultLimit, onCreateFallback } = list;
    // A string is a cursor to a further page. Otherwise this is the first page: React Query reuses
    // the stored first param on a refetch, so after a jump `around` keeps the list at that message
    // even though its key has no `messageId`.
    const position =
      typeof pageParam === 'string'
        ? { messageId, cursor: pageParam, limit }
        : { messageId: pageParam?.around ?? messageId, limit: firstPageLimit(queryClient, list) };
    try {
      const response = await apiClient.getDirectQuibConversationMessages(
        { conversationId, ...position },
        { timeout: DEFAULT_TIMEOUT_DIRECT_QUIB_CONVERSATION_MESSAGES },
      );
      return requirePage('getDirectQuibConversationMessages', response);
    } catch (error) {
      // With a fallback at hand, a 403 is taken to mean that the conversation doesn't exist yet.
      // Other failures, and a 403 without a fallback, have to be rethrown or the query would count
      // as successful.
      if (onCreateFallback && isHandledFetchError(error) && error.status === 403)
        return { result: onCreateFallback };
      throw error;
    }
  };

/**
 * Takes no page param, so it fetches the stretch around `messageId` whichever page is asked for.
 */
const buildDirectQuibConversationHistoricalMessagesFetcher =
  ({ apiClient }: FamilyTools, { conversationId, messageId, limit }: MessageList) =>
  async () =>
    requirePage(
      'getDirectQuibConversationMessages',
      await apiClient.getDirectQuibConversationMessages({ conversationId, messageId, limit }),
    );

/** The next page is older, the previous one newer. */
const twoWayPaging = {
  initialPageParam: undefined as MessagesPageParam,
  // React Query reads undefined as the end in that direction, so a page without a usable cursor
  // stops the paging.
  getNextPageParam: (page: MessagesPage): MessagesPageParam => olderCursor(page),
  getPreviousPageParam: (page: MessagesPage): MessagesPageParam => newerCursor(page),
};

/**
 * The hook and the prefetch share these options, so a prefetched page lands under the key that the
 * hook reads.
 */
const mainOptions = (tools: FamilyTools, list: MainList) => ({
  queryKey: mainKey(list),
  queryFn: buildDirectQuibConversationMessagesFetcher(tools, list),
  ...twoWayPaging,
});

/**
 * Cached in the shape of an infinite list, which lets a swap take over its `pages` unchanged.
 */
const historicalOptions = (tools: FamilyTools, list: MessageList) => ({
  queryKey: historicalKey(list),
  queryFn: buildDirectQuibConversationHistoricalMessagesFetcher(tools, list),
  ...twoWayPaging,
});

export const invalidateMessages = (queryClient: QueryClient, list: MessageList) =>
  invalidate(queryClient, mainKey(list));
export const invalidateHistoricalMessages = (queryClient: QueryClient, list: MessageList) =>
  invalidate(queryClient, historicalKey(list));

export const useDirectQuibConversationMessages = (list: MainList) =>
  useInfiniteQuery(mainOptions(useFamilyTools(), list));

const bindPrefetchMain = (tools: FamilyTools) => async (list: MessageList) => {
  const { queryClient } = tools;
  const queryKey = mainKey(list);
  // `find` matches the exact key by default, so a reader of the same conversation around another
  // message doesn't count.
  const query = queryClient.getQueryCache().find<MessagePages>({ queryKey });
  // A prefetch keeps one page, which would cut the list under a reader.
  if (query?.getObserversCount()) return;
  // The next visit starts at the newest messages, not where a jump ended.
  if (query?.state.data && !showsNewest(query.state.data))
    queryClient.removeQueries({ queryKey, exact: true });
  // Comes after the removal, because returning here first would leave a list in place that still
  // stands where a jump ended.
  if (checkIfRecentlyPrefetched(queryClient, queryKey)) return;
  // A failed prefetch doesn't reject, so callers can't tell from the promise whether the list is
  // cached.
  await queryClient.prefetchInfiniteQuery({ ...mainOptions(tools, list), pages: 1 });
};

/**
 * Needs no removal beforehand: the swaps write to the main list only, so this entry keeps the
 * stretch around its message.
 */
const bindPrefetchHistorical = (tools: FamilyTools) => async (list: MessageList) => {
  if (checkIfRecentlyPrefetched(tools.queryClient, historicalKey(list))) return;
  await tools.queryClient.prefetchInfiniteQuery(historicalOptions(tools, list));
};

/** Resolves once the page is cached or has failed, also when a prefetch of it is still running. */
const bindEnsureHistorical = (tools: FamilyTools) => (list: MessageList) =>
  tools.queryClient.prefetchInfiniteQuery({
    ...historicalOptions(tools, list),
    staleTime: Number.POSITIVE_INFINITY,
  });

/**
 * Fetches only if the page is missing or was invalidated, as its stale time is infinite. Await it
 * before a swap to a message whose page may not be cached.
 */
export const useEnsureDirectQuibConversationHistoricalMessages = () => useOperation(bindEnsureHistorical);
export const usePrefetchDirectQuibConversationMessages = () => useOperation(bindPrefetchMain);
export const usePrefetchDirectQuibConversationHistoricalMessages = () => useOperation(bindPrefetchHistorical);

/**
 * Cached as a single page and not as an infinite list, so the swap has to wrap it in `pages`
 * itself.
 */
const recentMessages = recordFamily<MessagesPage, OfConversation>({
  key: ({ conversationId }) => compactQueryKey(['directQuibConversationRecentMessages', conversationId]),
  fetch: async ({ apiClient }, { conversationId }) =>
    requirePage(
      'getDirectQuibConversationRecentMessages',
      await apiClient.getDirectQuibConversationRecentMessages(
        { conversationId },
        { timeout: DEFAULT_TIMEOUT_DIRECT_QUIB_CONVERSATION_RECENT_MESSAGES },
      ),
    ),
  options: { persist: 'never' },
});

export const {
  buildKey: buildDirectQuibConversationRecentMessagesKey,
  buildFetcher: buildDirectQuibConversationRecentMessagesFetcher,
} = recentMessages;

/**
 * The read, the invalidation and the key must name the same conversation, or the refresh would
 * update another entry than the one shown.
 */
export const useDirectQuibConversationRecentMessagesWithRefreshOnMount = ({
  conversationId,
}: OfConversation) => {
  const invalidateList = recentMessages.useInvalidate();
  return useQueryWithRefreshOnMount({
    initialValue: recentMessages.useNonSuspense({ conversationId }),
    invalidate: () => invalidateList({ conversationId }),
    queryKey: recentMessages.buildKey({ conversationId }),
  });
};

export const usePrefetchDirectQuibConversationRecentMessages = () => {
  'use memo';
  const prefetch = recentMessages.usePrefetch();
  return ({ conversationId }: OfConversation) =>
    prefetch({ conversationId, shouldSkipIfRecentlyPrefetched: true });
};

const replaceMainList = (queryClient: QueryClient, conversationId: string, list: MessagePages) => {
  // Without a `messageId` this is the conversation's own list. Lists opened around a message have
  // longer keys, and `exact` spares them.
  const queryKey = mainKey({ conversationId });
  // A running fetch would bring the previous stretch back.
  void queryClient.cancelQueries({ queryKey, exact: true });
  // Written after the cancel, since cancelling puts back the state from before the fetch and would
  // undo a list written earlier. The cancel isn't awaited, so the swap shows at once.
  queryClient.setQueryData(queryKey, list);
};

/** Returns a swap that shows the cached page around a message, and gives its index there or -1. */
export const useOptimisticallySwapDirectQuibMessagesWithArbitraryPoint = ({
  conversationId,
}: OfConversation) => {
  const { queryClient } = useFamilyTools();
  return ({ messageId }: { messageId: string }) => {
    const around = queryClient.getQueryData<MessagePages>(historicalKey({ conversationId, messageId }));
    // Counted across the cached pages in order, so the index also fits the main list after the
    // swap, which gets the same pages.
    const messageIndex = messagesOf(around).findIndex(message => message.messageId === messageId);
    if (around && messageIndex !== -1)
      replaceMainList(queryClient, conversationId, {
        pages: around.pages,
        pageParams: [{ around: messageId }],
      });
    // With -1 the main list is unchanged, and the caller has to load the message another way.
    return { messageIndex };
  };
};

/** Returns a swap that shows the newest messages. The page has no cursor, so refetch the list afterwards. */
export const useOptimisticallySwapDirectQuibMessagesWithRecent = ({ conversationId }: OfConversation) => {
  const { queryClient } = useFamilyTools();
  return () => {
    const recent = queryClient.getQueryData<MessagesPage>(recentMessages.buildKey({ conversationId }));
    // Swapped even when empty, or the refetch would stay where a jump ended.
    const messages = recent?.result.messages.slice(0, recentMessagesToSwapIn) ?? [];
    // The undefined param sends the next refetch to the newest messages, where an `around` would
    // lead it back to the jump.
    replaceMainList(queryClient, conversationId, {
      pages: [{ result: { messages } }],
      pageParams: [undefined],
    });
  };
};
