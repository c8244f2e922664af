import { type Query, type QueryClient, type QueryFilters, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { afterFetch, editEveryQueryData, editQueryData } from '@/api/cache/editQueryData';
import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { wasQueryDataRecentlyFetched } from '@/api/cache/refresh';
import { cacheHook } from '@/api/cache/useBound';
import { requireResult } from '@/api/client/requireResult';
import type {
  DirectQuibConversation,
  DirectQuibInboxCategory,
  DirectQuibInboxFilter,
} from '@/api/records/DirectQuibConversation';
import {
  addToInbox,
  type DirectQuibInboxPage,
  dropUser,
  editSummary,
  findInInbox,
  type InboxPages,
  mergeFirstPage,
  removeFromInbox,
} from './inboxPages';

/** Names one list. As a key prefix, it also covers the list's filtered variants. */
type Inbox = { zun: number; category?: DirectQuibInboxCategory; filter?: DirectQuibInboxFilter };
type InInbox = Inbox & { conversationId: string };

const limit = 15;

const inboxes = pagedFamily<DirectQuibInboxPage, DirectQuibConversation, Inbox>({
  key: ({ zun, category, filter }) => compactQueryKey(['directQuibInbox', zun, category, filter]),
  fetch: async ({ apiClient, merge }: FamilyTools, { category, filter }, cursor) => {
    const response = await apiClient.getDirectQuibInbox({ cursor, limit, category, filter });
    const page = requireResult('getDirectQuibInbox', response, 'conversations');
    merge.conversations(page.result.conversations);
    return page;
  },
  itemsOf: page => page.result.conversations,
  idOf: conversation => conversation.conversationId,
  // A refetch loads every page that was ever scrolled to, which old age alone doesn't call for.
  options: { refetchOnMount: ({ state }) => state.isInvalidated },
});

export const { buildKey: buildDirectQuibInboxByAccountKey } = inboxes;

const awaitingRefetch = new WeakSet<Query>();

/**
 * A running fetch is not restarted, or a busy inbox would never finish loading. Its response may predate the
 * change, so one more fetch follows it.
 */
const refreshList = async (queryClient: QueryClient, list: Query) => {
  if (awaitingRefetch.has(list)) return;
  if (list.state.fetchStatus === 'fetching') {
    awaitingRefetch.add(list);
    await new Promise<void>(resolve => afterFetch(queryClient, list, resolve));
    awaitingRefetch.delete(list);
  }
  // A list restored from storage has no fetcher until it is first shown.
  const refetchType = list.options.queryFn ? 'all' : 'none';
  await queryClient.invalidateQueries(
    { queryKey: list.queryKey, exact: true, refetchType },
    { cancelRefetch: false },
  );
};

type PageFetcher = ReturnType<typeof inboxes.buildFetcher>;

const pagesOf = (list: Query) => list.state.data as InboxPages | undefined;

/** Resolves to whether the first page was enough to bring the list up to date. */
const loadFirstPage = async (queryClient: QueryClient, list: Query) => {
  const before = pagesOf(list);
  const page = await (list.options.queryFn as unknown as PageFetcher)({ pageParam: undefined });
  const cached = pagesOf(list);
  // The page may still hold a conversation that was moved or deleted meanwhile.
  const hasLeft = ({ conversationId }: DirectQuibConversation) =>
    findInInbox(before, conversationId) && !findInInbox(cached, conversationId);
  if (!cached || page.result.conversations.some(hasLeft) || !mergeFirstPage(cached, page)) return false;
  editQueryData<InboxPages>(queryClient, list.queryKey, pages => mergeFirstPage(pages, page) ?? pages);
  return true;
};

/** A message and the badge count that follows it share one request. */
const gatheringTime = 100;
const topRefreshes = new WeakMap<Query, { isDue: boolean }>();

/** New activity only changes the top of a list, so a long one isn't refetched page by page. */
const refreshTop = async (queryClient: QueryClient, list: Query) => {
  if (!list.options.queryFn || (pagesOf(list)?.pages.length ?? 0) < 2) return refreshList(queryClient, list);
  const isRunning = topRefreshes.has(list);
  const refresh = topRefreshes.get(list) ?? { isDue: true };
  refresh.isDue = true;
  if (isRunning) return;
  topRefreshes.set(list, refresh);
  while (refresh.isDue) {
    await new Promise(resolve => setTimeout(resolve, gatheringTime));
    // The list is gone after a sign-out.
    if (queryClient.getQueryCache().get(list.queryHash) !== list) break;
    refresh.isDue = false;
    if (!(await loadFirstPage(queryClient, list).catch(() => false))) void refreshList(queryClient, list);
  }
  topRefreshes.delete(list);
};

const refreshLists = async (queryClient: QueryClient, filters: QueryFilters, refresh = refreshList) => {
  await Promise.all(
    queryClient
      .getQueryCache()
      .findAll(filters)
      .map(list => refresh(queryClient, list)),
  );
};

/** Refetches every list under the key, on screen or not; without an inbox, all of them. */
export const invalidateInbox = (queryClient: QueryClient, inbox?: Inbox) =>
  refreshLists(queryClient, { queryKey: inboxes.buildKey(inbox) });

/** Refetches the lists of the conversations that the viewer has accepted. */
export const refreshBothInboxes = (queryClient: QueryClient, zun: number) => {
  void invalidateInbox(queryClient, { zun, category: 'default' });
  void invalidateInbox(queryClient, { zun, category: 'archived' });
};

/** Like `invalidateInbox`, for changes that bring a conversation to the top. */
export const refreshInboxTop = (queryClient: QueryClient, inbox: Inbox) =>
  refreshLists(queryClient, { queryKey: inboxes.buildKey(inbox) }, refreshTop);

/** Like `refreshBothInboxes`, after a message or a change that the cached lists have taken over already. */
export const refreshBothInboxTops = (queryClient: QueryClient, zun: number) => {
  void refreshInboxTop(queryClient, { zun, category: 'default' });
  void refreshInboxTop(queryClient, { zun, category: 'archived' });
};

/** Whether `refreshInboxTop` brings the conversation up to date. */
const isAtInboxTop = (queryClient: QueryClient, { conversationId, ...inbox }: InInbox) =>
  !!queryClient
    .getQueryData<InboxPages>(inboxes.buildKey(inbox))
    ?.pages[0]?.result.conversations.some(conversation => conversation.conversationId === conversationId);

type ReaderOptions = { retry?: number; enabled?: boolean };

/** Refreshes the list when its reader appears: a stored one, however new, lacks what came while the app was closed. */
export const useDirectQuibInboxByAccount = ({
  zun,
  category,
  filter,
  enabled = true,
  retry,
}: Inbox & ReaderOptions) => {
  const queryClient = useQueryClient();
  const list = inboxes.useNonSuspense({ zun, category, filter }, { enabled, retry });
  useEffect(() => {
    const queryKey = inboxes.buildKey({ zun, category, filter });
    const state = queryClient.getQueryState(queryKey);
    if (enabled && !wasQueryDataRecentlyFetched({ state, threshold: 0 }))
      void refreshLists(queryClient, { queryKey, exact: true }, refreshTop);
  }, [queryClient, zun, category, filter, enabled]);
  return list;
};

/** Edits one list if it is cached. */
export const editInbox = (queryClient: QueryClient, inbox: Inbox, edit: (pages: InboxPages) => InboxPages) =>
  editQueryData(queryClient, inboxes.buildKey(inbox), edit);

export const getFromInbox = (queryClient: QueryClient, { conversationId, ...inbox }: InInbox) => ({
  conversation: findInInbox(queryClient.getQueryData<InboxPages>(inboxes.buildKey(inbox)), conversationId),
});

export const addConversationToInbox = (
  queryClient: QueryClient,
  { conversation, ...inbox }: Inbox & { conversation: DirectQuibConversation },
) => {
  if (!conversation.conversationId) return;
  const viewerContext = { ...conversation.viewerContext, category: inbox.category };
  editInbox(queryClient, inbox, pages => addToInbox(pages, { ...conversation, viewerContext }));
};

export const removeConversationFromInbox = (
  queryClient: QueryClient,
  { conversationId, ...inbox }: InInbox,
) => editInbox(queryClient, inbox, pages => removeFromInbox(pages, conversationId));

/** Also removes it from the list's filtered variants. */
export const removeConversationFromCategory = (
  queryClient: QueryClient,
  { conversationId, zun, category }: Omit<InInbox, 'filter'>,
) =>
  editEveryQueryData<InboxPages>(queryClient, inboxes.buildKey({ zun, category }), pages =>
    removeFromInbox(pages, conversationId),
  );

export const removeConversationWithUser = (
  queryClient: QueryClient,
  { viewerZun: zun, targetZun }: { viewerZun: number; targetZun: number },
) => {
  editEveryQueryData<InboxPages>(queryClient, inboxes.buildKey({ zun }), pages => dropUser(pages, targetZun));
  void invalidateInbox(queryClient, { zun });
};

export const useRefreshInboxTop = cacheHook(refreshInboxTop);
export const useIsAtInboxTop = cacheHook(isAtInboxTop);

export const useOptimisticallyMarkRequestsAsRead = cacheHook((queryClient, { zun }: { zun: number }) =>
  editInbox(queryClient, { zun, category: 'default' }, pages =>
    editSummary(pages, () => ({ hasUnreadRequests: false })),
  ),
);
