/*
 * Builds complete direct messages, conversations and send data for tests. The defaults fit
 * together: users 1 and 2 in the conversation `1-2`, which is the id that their numbers give in
 * ascending order. Fields passed in replace the defaults.
 */
import type { SendDirectQuibData } from '@/api/directQuibs/optimisticMessage';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';

/** From user 2 to user 1. */
export const makeMessage = (
  messageId: string,
  fields: Partial<DirectQuibMessage> = {},
): DirectQuibMessage => ({
  conversationId: '1-2',
  messageId,
  type: 'text',
  message: `Text of ${messageId}`,
  senderZun: 2,
  senderContext: { zun: 2 },
  serverTimestamp: Date.now(),
  reactions: [],
  hasMention: false,
  isPinned: false,
  isDeleted: false,
  ...fields,
});

/**
 * `viewerContext` is merged on its own, after `fields`, so that passing a part of it keeps the
 * default category; the spread alone would replace the whole object.
 */
export const makeConversation = (
  conversationId: string,
  fields: Partial<DirectQuibConversation> = {},
): DirectQuibConversation => ({
  conversationId,
  isGroup: false,
  participants: [{ zun: 1 }, { zun: 2 }],
  ...fields,
  viewerContext: { category: 'default', ...fields.viewerContext },
});

/** From user 1 to user 2. */
export const makeSendData = (
  messageId: string,
  fields: Partial<SendDirectQuibData> = {},
): SendDirectQuibData => ({
  conversationId: '1-2',
  conversationCategory: 'default',
  zun: 1,
  recipientZuns: [2],
  type: 'text',
  messageId,
  message: `Text of ${messageId}`,
  senderContext: { zun: 1 },
  ...fields,
});
