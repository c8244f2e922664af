import { replaceEqualDeep } from '@tanstack/react-query';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { mergeExceptArrays } from '@/utilities/records';

export type ConversationUpdates = Partial<DirectQuibConversation> & { conversationId: string };

/**
 * A deep merge that ignores undefined values. Lists are replaced whole, and so is the last message: merged, it
 * would inherit the embeds and flags of the one before.
 */
export const applyUpdates = (
  conversation: DirectQuibConversation,
  updates: ConversationUpdates,
): DirectQuibConversation => {
  const { lastMessage } = updates;
  return replaceEqualDeep(conversation, {
    ...mergeExceptArrays(conversation, updates),
    ...(lastMessage && { lastMessage }),
  });
};

/** The updates for a conversation that the viewer has just read or written in. */
export const readNow = (conversationId: string): ConversationUpdates => ({
  conversationId,
  selfLastReadTime: Date.now(),
  viewerContext: {
    lastReadAt: Date.now(),
    unreadCount: 0,
    unreadMentionsCount: 0,
    manuallyMarkedUnread: false,
  },
});
