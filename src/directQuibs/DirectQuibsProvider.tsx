/*
 * Mounts an outbox and an inbox for the signed-in user and hands both to screens through one hook.
 * The inbox query starts disabled; a five-second timer or a mounted `useDirectQuibs` enables it,
 * whichever comes first. From then on its cached pages are what every consumer reads, while stream
 * messages, stream recoveries and an interval refresh that cache. Both providers hang on the
 * user's `zun`, so a change of account replaces them along with their state.
 */
import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { type PropsWithChildren, useEffect, useState } from 'react';
import { useCurrentUser } from '@/account/signedIn';
import { refreshBothInboxTops, refreshInboxTop, useDirectQuibInboxByAccount } from '@/api/directQuibs/inbox';
import { applyMessageTTL } from '@/api/directQuibs/messageEdits';
import { receiveMessage } from '@/api/directQuibs/receiveMessage';
import type { DirectQuibConversation, DirectQuibInboxFilter } from '@/api/records/DirectQuibConversation';
import { useOnStreamRecovery, useWebSockets } from '@/state/stream/WebSocketsProvider';
import { createStateContext } from '@/utilities/createStateContext';
import { useInterval } from '@/utilities/hooks';
import { OutboxProvider, usePendingDirectQuibs } from './outbox/OutboxProvider';

const refreshPeriod = 300_000;
/** Unless a screen needs it sooner, the inbox loads after the feed has. */
const firstFetchDelay = 5000;
/**
 * Shared by both registrations below, which differ in their message type.
 */
const cbReferenceId = 'DirectQuibsProvider';

/**
 * One constant array, so that the fallback keeps its identity between renders while there is no
 * data.
 */
const noConversations: DirectQuibConversation[] = [];

type Inbox = {
  currentUserZun: number;
  conversations: DirectQuibConversation[];
  conversationsById: Record<string, DirectQuibConversation>;
  isPending: boolean;
  /** The last fetch failed; pages loaded earlier are still there. */
  isError: boolean;
  requestsCount: number;
  hasUnreadRequests: boolean;
  hasArchived: boolean;
  filter: DirectQuibInboxFilter | undefined;
  setFilter: (filter: DirectQuibInboxFilter | undefined) => void;
  refetch: (options?: { cancelRefetch?: boolean }) => Promise<unknown>;
  fetchNextPage: () => Promise<unknown>;
  hasNextPage: boolean;
  isFetchingNextPage: boolean;
  isFetchNextPageError: boolean;
  /** Starts the first fetch now. */
  load: () => void;
};

/**
 * The TTL is applied only once the refresh has succeeded, so it also covers what that refresh put
 * in the cache.
 */
const refreshPeriodically = async (queryClient: QueryClient, zun: number) => {
  await refreshInboxTop(queryClient, { zun, category: 'default' });
  applyMessageTTL(queryClient);
};

const useInboxRefresh = (zun: number) => {
  const queryClient = useQueryClient();
  const { registerOnMessageCallback } = useWebSockets();

  // Both callbacks close over `zun` and the query client, so they are registered again when either
  // changes.
  useEffect(() => {
    registerOnMessageCallback({
      messageType: 'refresh-direct-quib-conversation',
      cbReferenceId,
      cb: ({ message }) => receiveMessage(queryClient, zun, message.payload?.message),
    });
    registerOnMessageCallback({
      messageType: 'refresh-self-direct-quibs-inbox',
      cbReferenceId,
      cb: () => void refreshInboxTop(queryClient, { zun, category: 'default' }),
    });
  }, [registerOnMessageCallback, queryClient, zun]);

  // Messages may have been missed while the stream was down, in either category, hence both tops
  // and not just the default one.
  useOnStreamRecovery(() => refreshBothInboxTops(queryClient, zun));
  useInterval(() => void refreshPeriodically(queryClient, zun), refreshPeriod);
};

const useInboxState = ({ zun }: { zun: number }): Inbox => {
  const [filter, setFilter] = useState<DirectQuibInboxFilter>();
  const [enabled, setEnabled] = useState(false);
  // Calling it repeatedly does no harm: `enabled` only goes from false to true, and setting true
  // again changes nothing.
  const load = () => setEnabled(true);
  useEffect(() => {
    const timer = setTimeout(() => setEnabled(true), firstFetchDelay);
    return () => clearTimeout(timer);
  }, []);

  const inbox = useDirectQuibInboxByAccount({ zun, category: 'default', filter, enabled, retry: 2 });
  useInboxRefresh(zun);

  const conversations = inbox.flatData ?? noConversations;
  // The totals come from the last page loaded: with three pages, from the third. Before the first
  // page there is no summary, and they fall back to 0 and false.
  const summary = inbox.data?.pages.at(-1)?.result;
  return {
    currentUserZun: zun,
    conversations,
    conversationsById: Object.fromEntries(
      conversations.map(conversation => [conversation.conversationId, conversation]),
    ),
    isPending: inbox.isPending,
    isError: inbox.isError,
    requestsCount: summary?.requestsCount ?? 0,
    hasUnreadRequests: !!summary?.hasUnreadRequests,
    hasArchived: !!summary?.hasArchived,
    filter,
    setFilter,
    refetch: inbox.refetch,
    fetchNextPage: inbox.fetchNextPage,
    hasNextPage: inbox.hasNextPage,
    isFetchingNextPage: inbox.isFetchingNextPage,
    isFetchNextPageError: inbox.isFetchNextPageError,
    load,
  };
};

/**
 * The defaults describe an inbox that is still pending, with functions that do nothing. A
 * `currentUserZun` of 0 can't be a real user here, since the provider mounts no inbox for a falsy
 * one.
 */
const [InboxProvider, useInbox] = createStateContext(useInboxState, {
  currentUserZun: 0,
  conversations: noConversations,
  conversationsById: {},
  isPending: true,
  isError: false,
  requestsCount: 0,
  hasUnreadRequests: false,
  hasArchived: false,
  filter: undefined,
  setFilter: () => {},
  refetch: async () => {},
  fetchNextPage: async () => {},
  hasNextPage: false,
  isFetchingNextPage: false,
  isFetchNextPageError: false,
  load: () => {},
});

/** Keeps the signed-in user's inbox loaded and current, and runs their outbox. */
export const DirectQuibsProvider = ({ children }: PropsWithChildren) => {
  const zun = useCurrentUser()?.zun;
  // Signed out, there is neither outbox nor inbox. Signed in, the key remounts everything below on
  // a change of account, so the filter, the first-fetch timer and the queue start afresh.
  if (!zun) return children;
  return (
    <OutboxProvider key={zun} zun={zun}>
      <InboxProvider zun={zun}>{children}</InboxProvider>
    </OutboxProvider>
  );
};

/** Re-renders with every change of the inbox, and is empty unless subscribed. To send, `usePendingDirectQuibs` is enough. */
export const useDirectQuibs = (isSubscribed = true) => {
  // `load` is called here on mount and kept from the caller, so a screen that uses the hook
  // doesn't wait for the timer.
  const { load, ...inbox } = useInbox(isSubscribed);
  useEffect(() => load(), [load]);
  return { ...inbox, ...usePendingDirectQuibs(isSubscribed) };
};
