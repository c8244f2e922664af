/*
 * Connects conversations to the backend's seeds, endpoints, stream and unseen counts. A read event
 * carries the conversation id as its data, which is reshaped into request input so that `seatOf`
 * can find the viewer's seat for `markRead`.
 */
import type { Area } from '../core/area';
import { markRead } from './delivery';
import { groupHandlers } from './groups';
import { inboxHandlers, unreadConversationCount } from './inbox';
import { messageHandlers, messageReactionHandlers } from './messages';
import { seatOf } from './rights';
import { seedDirectQuibs } from './seed';

export const directQuibsArea: Area = {
  seed: seedDirectQuibs,
  handlers: [inboxHandlers, messageHandlers, messageReactionHandlers, groupHandlers],
  streamHandlers: {
    'direct-quib-read': context =>
      markRead(context, seatOf({ ...context, input: { conversationId: String(context.message.data) } })),
  },
  unseen: context => ({ inboxCount: unreadConversationCount(context) }),
};
