/*
 * Draws the message area of one conversation: the rows, the pinned message, and a full-screen
 * loading or failure state while there is nothing to list. Messages and paging come from the
 * messages provider, entrance and highlight state from the animations history, and `useRows`
 * merges the two into rows that keep their identity between renders. The chat and the pinned
 * message share one jump, which scrolls to a row or loads its surroundings, then highlights it.
 * The parent steers the list through an imperative handle.
 */
import {
  type ReactElement,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { View } from 'react-native';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useDirectQuibsAnimationsHistory } from '@/state/directQuibs/AnimationsHistory';
import type { MessagesListHandle, ReplyTarget } from '../conversationRules';
import { useDirectQuibsConversationMessages, useShownMessages } from '../MessagesProvider';
import { highlightDuration } from '../message/DirectQuibBubble';
import { useChat } from '../message/useChat';
import { ConversationPinnedMessages } from './ConversationPinnedMessages';
import { type ListHandle, MessageList } from './MessageList';
import { buildRows, enteringMessageId, nothingDrawn } from './messageRows';

const useRows = (conversationId: string, viewerZun: number, otherPartyLastReadTime: number | undefined) => {
  const messages = useShownMessages(conversationId);
  const { hasOlderMessages, shouldRenderUnreadMarkerMessageId } = useDirectQuibsConversationMessages();
  const history = useDirectQuibsAnimationsHistory();
  const { highlightedMessage: highlightedId, highlightedMessageViewKey: highlightKey } = history;
  // At most one row enters: the newest message, if it is under 60 seconds old and not yet recorded
  // as animated.
  const enteringId = enteringMessageId(messages, history.animatedMessages);

  // Both animations are recorded as over, or a recycled row would play them again.
  const endEntrance = useEffectEvent(history.updateAnimatedMessages);
  // Effects run after the commit, so the row has already rendered with `isEntering` set when its
  // id is recorded.
  useEffect(() => {
    if (enteringId) endEntrance({ messageId: enteringId });
  }, [enteringId]);
  const endHighlight = useEffectEvent(history.cleanUpHighlightedMessage);
  useEffect(() => {
    if (!highlightKey) return;
    // That is 1800 ms for a flash of 1200, which leaves 600 for the row to appear. A new key
    // clears this timer, so an old one can't cut a newer flash short.
    const timer = setTimeout(() => endHighlight(), highlightDuration * 1.5);
    return () => clearTimeout(timer);
  }, [highlightKey]);
  // Unmounting cancels the timer above, so the highlight has to be ended here.
  useEffect(() => () => endHighlight(), []);

  // One mutable record per mounted component. `buildRows` compares with it and updates it during
  // render, so it needs no setter.
  const [drawn] = useState(nothingDrawn);
  return buildRows({
    drawn,
    messages,
    hasOlderMessages,
    viewerZun,
    otherPartyLastReadTime,
    markerId: shouldRenderUnreadMarkerMessageId,
    enteringId,
    highlightedId,
    highlightKey,
  });
};

type ContentProps = {
  currentUserZun: number;
  conversation: DirectQuibConversation;
  otherPartyLastReadTime?: number;
  isOptimistic: boolean;
  setReplyTo: (target: ReplyTarget) => void;
  messagesListRef: Ref<MessagesListHandle>;
  /** Shown below the newest message. */
  disclaimer?: ReactElement;
};

export const PlaintextDirectQuibsConversationContent = ({
  currentUserZun,
  conversation,
  otherPartyLastReadTime,
  isOptimistic,
  setReplyTo,
  messagesListRef,
  disclaimer,
}: ContentProps) => {
  const { atoms } = useTheme();
  const { stretch, isError, isLoading, hasNewerMessages, load, retry, refetchFullConversation } =
    useDirectQuibsConversationMessages();
  const { updateHighlightedMessage } = useDirectQuibsAnimationsHistory();
  const list = useRef<ListHandle>(null);
  const rows = useRows(conversation.conversationId, currentUserZun, otherPartyLastReadTime);

  // Without a mounted list, or when the list can't scroll to the message, the target is loaded
  // first. If that load rejects, nothing is highlighted.
  const jumpTo = async (target: { messageId: string }) => {
    if (!list.current?.scrollToMessage(target.messageId)) await load(target);
    updateHighlightedMessage(target);
  };
  const chat = useChat({ viewerZun: currentUserZun, conversation, setReplyTo, jumpTo });

  // There is no dependency array, so the handle is rebuilt on each render and reads the current
  // `hasNewerMessages`.
  useImperativeHandle(messagesListRef, () => ({
    prepareForNewMessage: () => {
      if (hasNewerMessages) refetchFullConversation();
    },
    scrollToEnd: immediately => list.current?.scrollToEnd(immediately),
  }));

  // Rows that are already there stay visible during a reload or after an error. An optimistic
  // conversation goes straight to the list, even an empty one.
  if (!rows.length && !isOptimistic) {
    if (isLoading) return <FullScreenLoadingIndicator debugName="ConversationContent" />;
    if (isError) return <LoadFailureIndicator retry={retry} style={atoms.flex1} />;
  }
  const pinned = conversation.hasPinnedMessages ? conversation.pinnedMessages?.[0] : undefined;
  // A new `stretch.key` remounts the list, which drops its scroll state. The record of drawn rows
  // lives in this component and survives.
  return (
    <View style={atoms.flex1}>
      <MessageList key={stretch.key} ref={list} rows={rows} chat={chat} disclaimer={disclaimer} />
      {pinned && (
        <RowBoundary rowKey={pinned.messageId}>
          <ConversationPinnedMessages
            currentUserZun={currentUserZun}
            message={pinned}
            canUnpin={conversation.isGroup && conversation.viewerContext?.access === 'admin'}
            onPinnedMessagePress={jumpTo}
          />
        </RowBoundary>
      )}
    </View>
  );
};
