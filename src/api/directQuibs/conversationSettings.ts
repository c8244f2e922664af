/*
 * Changes the notifications and the message lifetime of a conversation. Each write first updates
 * the cached copies, then sends its request. A notification change ends by refreshing the inbox
 * lists and the messages, while a lifetime change adds a system line to the cached messages unless
 * that line has arrived by itself.
 */
import type { FamilyTools } from '@/api/cache/family';
import { invalidate } from '@/api/cache/invalidate';
import { defineWrite } from '@/api/cache/write';
import type { DirectQuibUserContext } from '@/api/records/DirectQuibMessage';
import { type OfConversation, updateConversation } from './conversations';
import { refreshBothInboxTops } from './inbox';
import { addNewMessage, applyMessageTTL, getCachedMessages } from './messageEdits';
import { buildDirectQuibConversationRecentMessagesKey, invalidateMessages } from './messages';
import { buildSystemLine } from './optimisticMessage';
import type { OwnConversation } from './readState';

export const refreshListsAndMessages = (
  { queryClient }: FamilyTools,
  { zun, conversationId }: OwnConversation,
) => {
  refreshBothInboxTops(queryClient, zun);
  void invalidateMessages(queryClient, { conversationId });
};

export const useChangeNotificationsInPlaintextDirectQuibConversation = defineWrite({
  // The flag is kept both on the conversation and in the viewer's context, and the two have to
  // change together.
  optimistic: ({ queryClient }, { conversationId, muted }: OwnConversation & { muted: boolean }) =>
    updateConversation(queryClient, { conversationId, muted, viewerContext: { muted } }),
  call: async ({ apiClient }, { conversationId, muted }) => {
    const target = { conversationId };
    return (await apiClient.postDirectQuibConversationNotificationsV3({ conversationId, muted }, { target }))
      .data;
  },
  onSuccess: refreshListsAndMessages,
});

/** `ttl` is in days. */
type LifetimeChange = OfConversation & { senderContext: DirectQuibUserContext; ttl: number };

export const useUpdateConversationMessageTTL = defineWrite({
  optimistic: ({ queryClient }, { conversationId, ttl }: LifetimeChange) => {
    const undoUpdate = updateConversation(queryClient, { conversationId, messageTTLDays: ttl });
    applyMessageTTL(queryClient, { conversationId, messageTTL: ttl });
    // Only the conversation's fields can be restored from memory. Messages altered by the new
    // lifetime are fetched again instead.
    return [
      undoUpdate,
      () => invalidateMessages(queryClient, { conversationId }),
      () => invalidate(queryClient, buildDirectQuibConversationRecentMessagesKey({ conversationId })),
    ];
  },
  call: async ({ apiClient, queryClient }, { conversationId, senderContext, ttl }) => {
    // Built before the request because its type and text are also used to recognise the backend's
    // own line. A `ttl` of 7 gives the message `7`.
    const line = buildSystemLine({
      conversationId,
      senderContext,
      type: 'message_ttl_change',
      message: String(ttl),
    });
    // Has to be read before the request. The conversation may hold an older line with the same
    // lifetime, and without these ids that line would pass for the new one.
    const earlierIds = new Set(
      getCachedMessages(queryClient, conversationId).map(({ messageId }) => messageId),
    );
    const { data } = await apiClient.postDirectQuibConversationMessageTTL({ conversationId, ttl });
    // The stream can deliver the backend's line before this response.
    const hasArrived = getCachedMessages(queryClient, conversationId).some(
      ({ messageId, type, message }) =>
        !earlierIds.has(messageId) && type === line.type && message === line.message,
    );
    // Adding the line after the backend's own has arrived would show the change twice. If the
    // request fails, this isn't reached and no line appears.
    if (!hasArrived) addNewMessage(queryClient, line);
    return data;
  },
});
