import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { isRefusal } from '@/api/client/apiErrors';
import { useInvalidateDirectQuibConversation } from '@/api/directQuibs/conversations';
import { useIsAtInboxTop } from '@/api/directQuibs/inbox';
import { useRefreshMessageChanges } from '@/api/directQuibs/messageChanges';
import { type Messages, messagesOf } from '@/api/directQuibs/messagePages';
import {
  useDirectQuibConversationMessages,
  useDirectQuibConversationRecentMessagesWithRefreshOnMount,
  useEnsureDirectQuibConversationHistoricalMessages,
  useOptimisticallySwapDirectQuibMessagesWithArbitraryPoint,
  useOptimisticallySwapDirectQuibMessagesWithRecent,
  usePrefetchDirectQuibConversationHistoricalMessages,
  usePrefetchDirectQuibConversationMessages,
} from '@/api/directQuibs/messages';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { useOutbox, usePendingDirectQuibs } from '@/directQuibs/outbox/OutboxProvider';
import { trackError } from '@/errors/trackError';
import { useOnStreamRecovery } from '@/state/stream/WebSocketsProvider';
import { createStateContext, throwsOutside } from '@/utilities/createStateContext';
import { useIsWatched, useOnInboxChange } from '../useOnInboxChange';
import { mergeMessages, missingReplyTargets, unreadMarker } from './messageList';

const HISTORICAL_MESSAGE_FETCH_LIMIT = 8;

const none: Messages = [];
const noMessages = { messages: none };

/** A run of consecutive messages. A jump replaces it with another, which has a new `key`. */
type Stretch = {
  key: number;
  /** The message that the list opens at; by default the newest. */
  opensAt?: string;
};

/** Fetches the pages around the pinned message and replied-to ones, so that a jump to them is instant. */
const useJumpTargets = ({ conversationId, pinnedMessages }: DirectQuibConversation, messages: Messages) => {
  const prefetch = usePrefetchDirectQuibConversationHistoricalMessages();
  const requested = useRef(new Set<string>());
  const pinnedId = pinnedMessages?.[0]?.messageId;
  useEffect(() => {
    for (const messageId of [pinnedId, ...missingReplyTargets(messages)]) {
      if (!messageId || requested.current.has(messageId)) continue;
      requested.current.add(messageId);
      void prefetch({ conversationId, messageId, limit: HISTORICAL_MESSAGE_FETCH_LIMIT });
    }
  }, [conversationId, pinnedId, messages, prefetch]);
};

const useRefresh = (conversationId: string, refetch: () => unknown, isRefused: boolean) => {
  const isWatched = useIsWatched();
  const refresh = useEffectEvent(refetch);
  useEffect(() => {
    if (isWatched) refresh();
  }, [isWatched]);
  // Reading goes by the record's last message.
  const refreshRecord = useInvalidateDirectQuibConversation({ conversationId });
  useOnStreamRecovery(() => {
    refetch();
    void refreshRecord();
  });
  // The record's own refusal closes the conversation.
  const onRefusal = useEffectEvent(() => void refreshRecord());
  useEffect(() => {
    if (isRefused) onRefusal();
  }, [isRefused]);

  const prefetch = usePrefetchDirectQuibConversationMessages();
  // Must follow the list's reader: the prefetch skips a list that still has one.
  const prepareNextVisit = useEffectEvent(() => void prefetch({ conversationId }));
  useEffect(() => () => prepareNextVisit(), []);
};

/** A sent message leaves the queue, and would be out of sight until the others load. Its delivery shows that they can. */
const useRetryAfterSending = (hasFailed: boolean, refetch: () => unknown) => {
  const { subscribe, getPendingCopies } = useOutbox();
  const retry = useEffectEvent(refetch);
  useEffect(() => {
    if (!hasFailed) return;
    let queued = getPendingCopies().length;
    return subscribe(() => {
      const remaining = getPendingCopies().length;
      if (remaining < queued) retry();
      queued = remaining;
    });
  }, [hasFailed, subscribe, getPendingCopies]);
};

/** The stream delivers new messages, but of a deletion or a reaction it only says that something has changed. */
const useLiveChanges = (zun: number, conversationId: string) => {
  const refreshChanges = useRefreshMessageChanges();
  const refreshRecord = useInvalidateDirectQuibConversation({ conversationId });
  const isAtInboxTop = useIsAtInboxTop();
  useOnInboxChange('conversation', () => {
    // The members may have changed too. The inbox is refreshed anyway, and has the conversations at its top.
    if (!isAtInboxTop({ zun, category: 'default', conversationId })) void refreshRecord();
    refreshChanges({ conversationId }).catch(error =>
      isRefusal(error) ? refreshRecord() : trackError(error),
    );
  });
};

/** Worked out while rendering, because marking the conversation read moves the flag that it comes from. */
const useUnreadMarker = (found: string | undefined) => {
  const [marker, setMarker] = useState(found);
  if (found && found !== marker) setMarker(found);
  return marker;
};

const useStretch = (conversationId: string, opensAt: string | undefined, refetch: () => unknown) => {
  const [stretch, setStretch] = useState<Stretch>({ key: 0, opensAt });
  const swapWithRecent = useOptimisticallySwapDirectQuibMessagesWithRecent({ conversationId });
  const swapWithPage = useOptimisticallySwapDirectQuibMessagesWithArbitraryPoint({ conversationId });
  const ensurePage = useEnsureDirectQuibConversationHistoricalMessages();
  const latestJump = useRef(0);

  const open = (messageId?: string) => {
    setStretch(({ key }) => ({ key: key + 1, opensAt: messageId }));
    // The page that was swapped in may be old.
    refetch();
  };

  return {
    stretch,
    refetchFullConversation: () => {
      latestJump.current += 1;
      swapWithRecent();
      open();
    },
    /** Shows the page around a message. False if that can't be had, or a later jump came first. */
    load: async ({ messageId }: { messageId: string }) => {
      latestJump.current += 1;
      const jump = latestJump.current;
      await ensurePage({ conversationId, messageId, limit: HISTORICAL_MESSAGE_FETCH_LIMIT });
      if (jump !== latestJump.current || swapWithPage({ messageId }).messageIndex === -1) return false;
      open(messageId);
      return true;
    },
  };
};

type OpenConversation = {
  conversationId: string;
  /** The backend may not have the conversation yet. Otherwise its refusal means that the viewer was removed. */
  isOptimistic: boolean;
};

const useMessageList = ({ conversationId, isOptimistic }: OpenConversation) =>
  useDirectQuibConversationMessages({
    conversationId,
    onCreateFallback: isOptimistic ? noMessages : undefined,
  });

/** Whether there are messages to show, if only old ones. Re-renders when that changes, not with every message. */
export const useHasLoadedMessages = (open: OpenConversation) => {
  const { isPending, isLoadingError } = useMessageList(open);
  return !isPending && !isLoadingError;
};

type Props = Pick<OpenConversation, 'isOptimistic'> & {
  currentUserZun: number;
  conversation: DirectQuibConversation;
};

const useMessagesState = ({ currentUserZun, conversation, isOptimistic }: Props) => {
  const { conversationId } = conversation;
  const list = useMessageList({ conversationId, isOptimistic });
  const { data, isFetching, isError, isLoadingError, failureReason, hasNextPage, hasPreviousPage, refetch } =
    list;
  const { fetchNextPage, fetchPreviousPage, isFetchNextPageError, isFetchPreviousPageError } = list;
  const recent = useDirectQuibConversationRecentMessagesWithRefreshOnMount({ conversationId });
  const [queuedAtOpening] = useState(useOutbox().getPendingCopies);

  const loaded = messagesOf(data);
  // The unread marker belongs to the newest stretch. A message queued since then soon joins the loaded ones.
  const marker = useUnreadMarker(
    hasPreviousPage
      ? undefined
      : unreadMarker(mergeMessages(loaded, queuedAtOpening, conversationId), currentUserZun),
  );
  const stretch = useStretch(conversationId, marker, refetch);
  useJumpTargets(conversation, loaded);
  useRefresh(conversationId, refetch, isRefusal(failureReason));
  useRetryAfterSending(isLoadingError, refetch);
  useLiveChanges(currentUserZun, conversationId);

  return {
    ...stretch,
    /** The loaded ones, newest first. */
    messages: loaded,
    /** Set until then. Any message that is sent meanwhile joins them. */
    recentMessages: data ? undefined : (recent.data?.result.messages ?? none),
    shouldRenderUnreadMarkerMessageId: marker,
    isLoading: isFetching,
    isError,
    /** Only queued messages can be shown so far. */
    lacksFirstPage: !data && !isOptimistic,
    hasOlderMessages: hasNextPage,
    hasNewerMessages: hasPreviousPage,
    // One fetch at a time: a page load that cancelled a refresh would lose the messages it brings.
    fetchOlderMessages: () => void fetchNextPage({ cancelRefetch: false }),
    fetchNewerMessages: () => void fetchPreviousPage({ cancelRefetch: false }),
    retry: () => {
      if (isFetchNextPageError) void fetchNextPage();
      else if (isFetchPreviousPageError) void fetchPreviousPage();
      else void refetch();
    },
  };
};

const outside = throwsOutside('DirectQuibsConversationMessagesProvider');

export const [DirectQuibsConversationMessagesProvider, useDirectQuibsConversationMessages] =
  createStateContext(useMessagesState, {
    stretch: { key: 0 },
    messages: none,
    recentMessages: undefined,
    shouldRenderUnreadMarkerMessageId: undefined,
    isLoading: false,
    isError: false,
    lacksFirstPage: false,
    hasOlderMessages: false,
    hasNewerMessages: false,
    fetchOlderMessages: outside,
    fetchNewerMessages: outside,
    retry: outside,
    refetchFullConversation: outside,
    load: outside,
  });

/** The ids of these messages, and of those that were among them before. */
const useQueuedIds = (pending: Messages) => {
  const [ids, setIds] = useState<string[]>([]);
  const added = pending.map(({ messageId }) => messageId).filter(id => !ids.includes(id));
  if (added.length) setIds([...ids, ...added]);
  return ids;
};

/** The loaded and the queued messages. Not in the context, whose every change makes React search all the rows. */
export const useShownMessages = (conversationId: string) => {
  const { messages, recentMessages, hasNewerMessages } = useDirectQuibsConversationMessages();
  const { optimisticPendingDirectQuibs: pending } = usePendingDirectQuibs();
  const queuedIds = useQueuedIds(recentMessages ? pending : none);
  // A message leaves the queue once it is sent, which may be before the others have loaded.
  const known = recentMessages?.filter(({ messageId }) => queuedIds.includes(messageId)) ?? messages;
  // Queued messages belong to the newest stretch.
  return mergeMessages(known, hasNewerMessages ? [] : pending, conversationId);
};
