import type { ViewerContext } from '../core/backend';
import { tick } from '../core/clock';
import { found, type Handlers, HttpError, pageOf } from '../core/handler';
import { personOf } from '../users/state';
import { deliver, pushInboxToAll, succeeded } from './delivery';
import { linksIn } from './links';
import { messagePage } from './messagePage';
import { messageRecord, metadataRecord } from './records';
import { scheduleReply } from './replies';
import { allow, canWriteTo, categoryFor, managerSeatOf, seatOf, writerSeatOf } from './rights';
import { addConversation, addMember, allConversations, pairId, type Seat } from './state';

const recentCount = 30;

const messageOf = ({ conversation }: Seat, messageId: string) =>
  found(
    conversation.messages.find(({ id }) => id === messageId),
    'message',
  );

/** The first message of a pair creates its conversation, as a request unless the recipient follows the sender. */
const startPair = ({ state, viewer }: ViewerContext, id: string, [zun, ...more]: number[]) => {
  const recipient = personOf(state, found(more.length ? undefined : zun, 'conversation'));
  if (id !== pairId(viewer, recipient)) throw new HttpError(400, 'wrong_conversation_id');
  allow(canWriteTo(state, viewer, recipient), 'not_accepting_direct_quibs');
  const conversation = addConversation(state, { id, createdAt: tick(state) });
  addMember(conversation, viewer);
  addMember(conversation, recipient, {
    category: categoryFor(state, viewer, recipient),
    tag: viewer.isNewcomer ? 'new-user' : undefined,
  });
};

export const messageHandlers: Handlers = {
  getDirectQuibConversationMessages: context => {
    const { state, input } = context;
    allow(allConversations(state).has(input.conversationId), 'not_a_member');
    const seat = seatOf(context);
    const { page, next } = messagePage(seat.conversation.messages, input);
    return { result: { messages: page.map(message => messageRecord(state, seat, message)) }, next };
  },

  getDirectQuibConversationRecentMessages: context => {
    const seat = seatOf(context);
    const { page } = messagePage(seat.conversation.messages, { limit: recentCount });
    return { result: { messages: page.map(message => messageRecord(context.state, seat, message)) } };
  },

  putDirectQuibV3: context => {
    const { state, input, viewer } = context;
    if (input.type !== 'text' || !input.messageId || !input.message?.trim())
      throw new HttpError(400, 'invalid_message');
    const existing = allConversations(state).get(input.conversationId);
    if (!existing) startPair(context, input.conversationId, input.recipientZuns);
    else if (existing.members.has(viewer.zun) && existing.storedIds.has(input.messageId)) return succeeded;
    const seat = writerSeatOf(context);
    scheduleReply(context, seat);
    return deliver(context, seat.conversation, {
      id: input.messageId,
      sender: viewer,
      text: input.message,
      inReplyTo: seat.conversation.messages.find(({ id }) => id === input.inReplyToId),
      links: linksIn(state, input.message, input.clientProcessedMetadata),
    });
  },

  processDirectQuibMessageMetadata: ({ input, viewer, state }) => ({
    result: { metadata: metadataRecord(state, linksIn(state, input.message), viewer) },
  }),

  deleteDirectQuibMessage: context => {
    const seat = seatOf(context);
    const message = messageOf(seat, context.input.messageId);
    allow(message.sender === context.viewer || seat.member.access === 'admin', 'not_the_sender');
    if (message.type !== 'text') throw new HttpError(400, 'not_deletable');
    Object.assign(message, { deletedBy: context.viewer, reactions: [] });
    if (seat.conversation.pinned === message) seat.conversation.pinned = undefined;
    return pushInboxToAll(context, seat.conversation);
  },

  pinDirectQuibMessage: context => {
    const seat = managerSeatOf(context);
    const message = messageOf(seat, context.input.messageId);
    if (seat.conversation.pinned === message) return succeeded;
    seat.conversation.pinned = message;
    return deliver(context, seat.conversation, {
      type: 'pin_message',
      sender: context.viewer,
      text: message.id,
    });
  },
  unpinDirectQuibMessage: context => {
    const { conversation } = managerSeatOf(context);
    if (conversation.pinned?.id === context.input.messageId) conversation.pinned = undefined;
    return pushInboxToAll(context, conversation);
  },

  postDirectQuibConversationMessageTTL: context => {
    const { conversation } = managerSeatOf(context);
    const { ttl } = context.input;
    if (!Number.isInteger(ttl) || ttl < 1) throw new HttpError(400, 'invalid_ttl');
    conversation.ttlDays = ttl;
    return deliver(context, conversation, {
      type: 'message_ttl_change',
      sender: context.viewer,
      text: `${ttl}`,
    });
  },
};

const setReaction = (
  context: ViewerContext & { input: { conversationId: string; messageId: string; reaction: string } },
  isGiven: boolean,
) => {
  const { viewer, state, input } = context;
  const { reaction } = input;
  const seat = seatOf(context);
  const message = messageOf(seat, input.messageId);
  if (!reaction || message.deletedBy) throw new HttpError(400, 'invalid_reaction');
  const earlier = message.reactions.find(given => given.by === viewer && given.reaction === reaction);
  if (!isGiven) message.reactions = message.reactions.filter(given => given !== earlier);
  else if (!earlier) message.reactions.push({ by: viewer, reaction, at: tick(state) });
  return pushInboxToAll(context, seat.conversation);
};

export const messageReactionHandlers: Handlers = {
  getDirectQuibConversationReactionsV3: context => {
    const { page, next } = pageOf(
      messageOf(seatOf(context), context.input.messageId).reactions,
      context.input,
    );
    return { result: { reactions: page.map(({ by, reaction }) => ({ zun: by.zun, reaction })) }, next };
  },
  putDirectQuibConversationReactionsV3: context => setReaction(context, true),
  deleteDirectQuibConversationReactionsV3: context => setReaction(context, false),
};
