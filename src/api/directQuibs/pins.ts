/*
 * Pins messages within a conversation and conversations within the inbox, changing the cache
 * before the backend answers. Each write edits the cache in `optimistic` and returns the steps
 * that undo it, while `call` sends the request. A message pin lives in two places that have to
 * agree, the flag on the cached messages and the list in the conversation record. A conversation
 * pin changes the viewer's flag and the position of the row in the default inbox.
 */
import type { QueryClient } from '@tanstack/react-query';
import { defineQuietWrite } from '@/api/cache/write';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { mapSharing } from '@/utilities/records';
import { type OfConversation, updateConversation } from './conversations';
import { editInbox, invalidateInbox, refreshBothInboxTops } from './inbox';
import { moveBehindPinned, moveToTop } from './inboxPages';
import { editMessages, getCachedMessages } from './messageEdits';
import { buildDirectQuibConversationMessagesKey } from './messages';
import type { OwnConversation } from './readState';

type MessagePin = OfConversation & { message: DirectQuibMessage };

/**
 * Sets the flag on the whole cached list, so passing one message also clears the flag of an
 * earlier one.
 */
const markPinned = (queryClient: QueryClient, conversationId: string, pinned: DirectQuibMessage[]) =>
  editMessages(queryClient, conversationId, messages =>
    mapSharing(messages, message => {
      const isPinned = pinned.some(({ messageId }) => messageId === message.messageId);
      // A message whose flag already fits keeps its identity. A missing flag counts as false, so
      // it causes no copy either.
      return isPinned === !!message.isPinned ? message : { ...message, isPinned };
    }),
  );

const setPinnedMessages = (
  queryClient: QueryClient,
  conversationId: string,
  pinnedMessages: DirectQuibMessage[],
) => {
  // Has to be read before `markPinned`, which clears the very flags that the undo restores.
  const previous = getCachedMessages(queryClient, conversationId).filter(message => message.isPinned);
  markPinned(queryClient, conversationId, pinnedMessages);
  // `updateConversation` runs right here and its result undoes the record. The second entry runs
  // only on undo.
  return [
    updateConversation(queryClient, {
      conversationId,
      pinnedMessages,
      hasPinnedMessages: pinnedMessages.length > 0,
    }),
    () => markPinned(queryClient, conversationId, previous),
  ];
};

/** A conversation has one pinned message, so this replaces an earlier one. */
export const usePinDirectQuibMessage = defineQuietWrite({
  optimistic: ({ queryClient }, { conversationId, message }: MessagePin) =>
    setPinnedMessages(queryClient, conversationId, [message]),
  call: ({ apiClient }, { conversationId, message: { messageId } }) =>
    apiClient.pinDirectQuibMessage({ conversationId, messageId }),
  invalidates: ({ conversationId }) => [buildDirectQuibConversationMessagesKey({ conversationId })],
});

export const useUnpinDirectQuibMessage = defineQuietWrite({
  // The empty list clears the flags and sets `hasPinnedMessages` to false, so `message` matters
  // only for the request.
  optimistic: ({ queryClient }, { conversationId }: MessagePin) =>
    setPinnedMessages(queryClient, conversationId, []),
  call: ({ apiClient }, { conversationId, message: { messageId } }) =>
    apiClient.unpinDirectQuibMessage({ conversationId, messageId }),
});

const defineConversationPin = (pinned: boolean) =>
  defineQuietWrite({
    optimistic: ({ queryClient }, { zun, conversationId }: OwnConversation) => {
      // A pinned row goes above the other pinned ones, an unpinned row below them: from p1 p2 a b,
      // unpinning p1 gives p2 p1 a b.
      const move = pinned ? moveToTop : moveBehindPinned;
      editInbox(queryClient, { zun, category: 'default' }, pages => move(pages, conversationId));
      return [
        updateConversation(queryClient, { conversationId, viewerContext: { pinned } }),
        // Only the backend knows where the row belongs by now.
        () => invalidateInbox(queryClient, { zun, category: 'default' }),
      ];
    },
    call: ({ apiClient }, { conversationId }) =>
      apiClient[pinned ? 'pinDirectQuibConversation' : 'unpinDirectQuibConversation']({ conversationId }),
    // An inbox response that was on its way may have brought the former state back.
    onSuccess: ({ queryClient }, { zun }) => refreshBothInboxTops(queryClient, zun),
  });

export const usePinDirectQuibConversation = defineConversationPin(true);
export const useUnpinDirectQuibConversation = defineConversationPin(false);
