/*
 * Marks a message as deleted in the cache at once and then asks the backend to delete it. The
 * message can be cached in the message lists and also as the last or a pinned message of its
 * conversation, and `editEveryCopy` reaches all of these for both the change and its undo.
 */
import { type QueryClient, replaceEqualDeep } from '@tanstack/react-query';
import { defineWrite } from '@/api/cache/write';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { editConversation } from './conversations';
import { editMessage, type OfMessage } from './messageEdits';

const editEveryCopy = (
  queryClient: QueryClient,
  target: OfMessage,
  edit: (message: DirectQuibMessage) => DirectQuibMessage,
) => {
  // The last message and the pinned ones may be other messages, so they are compared by id first.
  const editIfTarget = (message: DirectQuibMessage) =>
    message.messageId === target.messageId ? edit(message) : message;
  editMessage(queryClient, target, edit);
  editConversation(queryClient, target.conversationId, conversation => {
    const { lastMessage, pinnedMessages } = conversation;
    return replaceEqualDeep(conversation, {
      ...conversation,
      lastMessage: lastMessage && editIfTarget(lastMessage),
      pinnedMessages: pinnedMessages?.map(editIfTarget),
    });
  });
};

/** Deletes a message that the backend holds. `useDeleteDirectQuib` also handles one still queued. */
export const useDeleteDirectQuibMessage = defineWrite({
  optimistic: ({ queryClient }, target: OfMessage) => {
    let previous: DirectQuibMessage | undefined;
    editEveryCopy(queryClient, target, message => {
      previous ??= message;
      return { ...message, message: 'You deleted this message', isDeleted: true };
    });
    // Puts back the first copy seen before the change. If none was cached, messages stay as they
    // are.
    return () => editEveryCopy(queryClient, target, message => previous ?? message);
  },
  call: async ({ apiClient }, { conversationId, messageId }) => {
    await apiClient.deleteDirectQuibMessage({ conversationId, messageId });
  },
});
