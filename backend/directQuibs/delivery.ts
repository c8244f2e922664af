/*
 * Carries changes in a conversation to the open apps of its members. `deliver` stores a new line,
 * updates the members' seats and pushes the line; `pushInbox` serves changes that add no line.
 * Both return the same success result, so a handler can return their call directly.
 */
import type { Context } from '../core/backend';
import { tick } from '../core/clock';
import { pushUnseen } from '../notifications/unseen';
import { messageRecord } from './records';
import {
  addMessage,
  type Conversation,
  counterPartyOf,
  type Member,
  membersOf,
  type NewMessage,
  type Seat,
} from './state';

export const succeeded = { result: { success: true } };

/** Tells people's open apps that their inbox has changed. */
export const pushInbox = (context: Context, members: Member[]) => {
  const connected = context.stream.viewers();
  for (const { person } of members.filter(({ person }) => connected.includes(person))) {
    context.stream.send(person, { messageType: 'refresh-self-direct-quibs-inbox' });
    pushUnseen(context, person);
  }
  return succeeded;
};

export const pushInboxToAll = (context: Context, conversation: Conversation) =>
  pushInbox(context, membersOf(conversation, 'active', 'invited'));

/** Stores a message or a system line, and pushes it to every member, including the sender. */
export const deliver = (context: Context, conversation: Conversation, details: NewMessage) => {
  const { state, stream } = context;
  const message = addMessage(conversation, { ...details, sentAt: tick(state) });
  const connected = stream.viewers();
  // People with an open invitation get the line too, though removed members don't.
  for (const member of membersOf(conversation, 'active', 'invited')) {
    const { person } = member;
    // Senders have read their own line. Writing a text also moves the conversation out of their
    // requests, which a system line doesn't.
    if (person === message.sender) {
      Object.assign(member, { lastReadAt: message.sentAt, isMarkedUnread: false });
      if (message.type === 'text') member.category = 'default';
    }
    // A new line brings back a conversation that the member had deleted. A one-to-one chat returns
    // as a request unless the member follows the sender.
    if (member.category === 'deleted')
      member.category = conversation.group || person.follows.has(message.sender.zun) ? 'default' : 'request';
    // This check has to follow the updates above, which also apply to people without an open app.
    if (!connected.includes(person)) continue;
    stream.send(person, {
      messageType: 'refresh-direct-quib-conversation',
      payload: { message: messageRecord(state, { conversation, member }, message) },
    });
    pushUnseen(context, person);
  }
  return succeeded;
};

export const markRead = (context: Context, seat: Seat) => {
  Object.assign(seat.member, { lastReadAt: tick(context.state), isMarkedUnread: false });
  // The other person's check marks change too.
  const other = counterPartyOf(seat);
  return pushInbox(context, other ? [seat.member, other] : [seat.member]);
};
