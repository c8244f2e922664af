/*
 * Adds to the message list what should happen once messages have loaded: load and view reporting,
 * marking as read, and scrolling on arrival. These follow the live record from the context, while
 * the list itself still gets the steadier one from its props. Read marking and scrolling also
 * depend on whether the conversation is being watched.
 */
import { useQueryClient } from '@tanstack/react-query';
import { type Ref, use, useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { globalConversations } from '@/api/cache/globalCaches';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { trackError } from '@/errors/trackError';
import { monitoring } from '@/platform/monitoring';
import { useOnFocus } from '@/routing/useOnFocus';
import { useMarkConversationRead } from '@/state/directQuibs/useMarkConversationRead';
import { useUnseen } from '@/state/Unseen';
import { useIsWatched } from '../useOnInboxChange';
import { LiveConversation } from './activity';
import type { MessagesListHandle, ReplyTarget } from './conversationRules';
import { RequestDisclaimer } from './disclaimers';
import { PlaintextDirectQuibsConversationContent } from './list/PlaintextDirectQuibsConversationContent';

const useLoadMonitoring = ({
  conversationId,
  isGroup,
  participants,
  viewerContext,
}: DirectQuibConversation) => {
  const attributes = {
    info: '[Direct Quibs] Load conversation',
    conversation_id: conversationId,
    conversation_is_group: isGroup,
    conversation_participants_count: participants.length,
    conversation_unread_count: viewerContext?.unreadCount,
  };
  // The attributes are a new object on each render, so their JSON text serves for comparing them
  // by content.
  useOnFocus(
    () => monitoring.addAction('brimlark_custom_load_convo', attributes),
    JSON.stringify(attributes),
  );
};

const useViewEvent = ({ conversationId, viewerContext, isCollectionTokenGated }: DirectQuibConversation) => {
  const { trackEvent } = useAnalytics();
  const track = useEffectEvent(trackEvent);
  const conversationCategory = viewerContext?.category;
  // Undefined and false become one value, so a record that fills in this field with false doesn't
  // cause a second event.
  const isGated = !!isCollectionTokenGated;
  // A changed category counts as a new view, so the event is sent again when a request turns into
  // an ordinary conversation.
  useEffect(() => {
    track(AmpEvent.ViewDirectQuibsConversation, {
      conversationId,
      conversationCategory,
      is_token_gated: isGated,
    });
  }, [conversationId, conversationCategory, isGated]);
};

/** Marks each new last message or reaction read, but only once the viewer can see it. */
const useReadMarking = (zun: number, conversation: DirectQuibConversation) => {
  const { conversationId, lastMessage, viewerContext } = conversation;
  const queryClient = useQueryClient();
  const isWatched = useIsWatched();
  const markRead = useMarkConversationRead();
  const { decreaseInboxCount } = useUnseen();
  const marked = useRef<string>(undefined);
  // Joins two things that can each be new. With last message m7 and no unread reaction it is "m7
  // undefined"; a reaction at time 5 makes it "m7 5", which is marked again. Without a last
  // message there is nothing to mark.
  const newest = lastMessage && `${lastMessage.messageId} ${viewerContext?.unreadReactionMessage?.timestamp}`;

  const mark = useEffectEvent(() => {
    // The inbox's copy also counts what has arrived since the record was fetched.
    const { viewerContext } = globalConversations.read(queryClient, conversation) ?? conversation;
    const { unreadCount = 0, manuallyMarkedUnread, muted } = viewerContext ?? {};
    // Worked out before the request, from the state as it was unread. A count of 0 with the manual
    // flag still lowers the inbox count by one; a muted conversation never does. A failed request
    // leaves the inbox count alone.
    const wasCounted = !muted && (unreadCount > 0 || manuallyMarkedUnread);
    markRead({ conversationId, zun }).then(() => wasCounted && decreaseInboxCount(), trackError);
  });
  useEffect(() => {
    // An arrival while nobody watches is not noted in `marked`, so it is still marked when
    // watching resumes. Noting it before the call keeps a mere return to the screen from marking
    // it twice.
    if (!isWatched || !newest || newest === marked.current) return;
    marked.current = newest;
    mark();
  }, [isWatched, newest]);
};

/** A layout effect, so that the list still knows where it stood before the message made it longer. */
const useOnArrival = (lastId: string | undefined, onArrival: () => void) => {
  const isWatched = useIsWatched();
  // Starts at the current message, so opening the conversation is not taken for an arrival.
  const seenId = useRef(lastId);
  const report = useEffectEvent(() => isWatched && onArrival());
  useLayoutEffect(() => {
    if (lastId !== seenId.current) report();
    // Moves on even if nobody was watching, so coming back doesn't scroll for a message that
    // arrived earlier.
    seenId.current = lastId;
  }, [lastId]);
};

type Props = {
  currentUserZun: number;
  conversation: DirectQuibConversation;
  isOptimistic: boolean;
  setReplyTo: (target: ReplyTarget) => void;
  messagesListRef: Ref<MessagesListHandle>;
  onNewMessageLoad: () => void;
};

export const PlaintextDirectQuibsConversation = ({ onNewMessageLoad, ...props }: Props) => {
  const { currentUserZun } = props;
  // The record in the props has had `lastMessage` and `lastReadTime` taken out by
  // `useWithoutActivity`. Read marking and arrivals would see no change without the live one.
  const conversation = use(LiveConversation) ?? props.conversation;
  useLoadMonitoring(conversation);
  useViewEvent(conversation);
  useReadMarking(currentUserZun, conversation);
  useOnArrival(conversation.lastMessage?.messageId, onNewMessageLoad);
  const isRequest = conversation.viewerContext?.category === 'request';
  return (
    <PlaintextDirectQuibsConversationContent
      {...props}
      otherPartyLastReadTime={conversation.lastReadTime}
      disclaimer={
        isRequest ? <RequestDisclaimer zun={currentUserZun} conversation={conversation} /> : undefined
      }
    />
  );
};
