/*
 * Marks conversations as read or unread, both in the cache and at the backend. `markReadLocally`
 * edits only the cache, and `usePostConversationRead` only sends, so neither replaces the other.
 * The manual unread mark does both in one write and can be undone. Both writes refresh the tops of
 * the inbox lists once they succeed.
 */
import type { QueryClient } from '@tanstack/react-query';
import { defineQuietWrite, defineWrite } from '@/api/cache/write';
import { type OfConversation, updateConversation } from './conversations';
import { readNow } from './conversationUpdates';
import {
  addConversationToInbox,
  getFromInbox,
  refreshBothInboxTops,
  removeConversationFromInbox,
} from './inbox';
import { markNewestAsLastRead } from './messageEdits';

/** `zun` is the viewer's; it chooses the cached inbox lists. */
export type OwnConversation = OfConversation & { zun: number };

/**
 * Adding and removing a row share this description, so they reach the same cached list.
 */
const unreadInbox = (zun: number) => ({ zun, category: 'default', filter: 'unread' }) as const;

/**
 * Being read shows in three places, the record, the unread list and the newest message, and they
 * would contradict each other if one were left out.
 */
export const markReadLocally = (queryClient: QueryClient, { zun, conversationId }: OwnConversation) => {
  updateConversation(queryClient, readNow(conversationId));
  removeConversationFromInbox(queryClient, { ...unreadInbox(zun), conversationId });
  markNewestAsLastRead(queryClient, conversationId);
};

/** The fallback for when the stream is down. */
export const usePostConversationRead = defineWrite({
  call: async ({ apiClient }, { conversationId }: OwnConversation) => {
    await apiClient.postDirectQuibReadV3({ conversationId });
  },
  onSuccess: ({ queryClient }, { zun }) => refreshBothInboxTops(queryClient, zun),
});

/** Never rejects: a refusal only takes the mark back. */
export const useManuallyMarkConversationUnread = defineQuietWrite({
  optimistic: ({ queryClient }, { zun, conversationId }: OwnConversation) => {
    // Applied at once, and kept even if the row can't be added to the unread list below.
    const undoMark = updateConversation(queryClient, {
      conversationId,
      viewerContext: { manuallyMarkedUnread: true },
    });
    const { conversation } = getFromInbox(queryClient, { zun, category: 'default', conversationId });
    // The unread list needs the whole record. If the default inbox doesn't hold it, only the mark
    // is set, and only the mark has to be undone.
    if (!conversation) return undoMark;
    addConversationToInbox(queryClient, { ...unreadInbox(zun), conversation });
    // A refusal has to take back both edits, or the row would stay in the unread list without its
    // mark.
    return [
      undoMark,
      () => removeConversationFromInbox(queryClient, { ...unreadInbox(zun), conversationId }),
    ];
  },
  call: async ({ apiClient }, { conversationId }) => {
    await apiClient.manuallyMarkConversationUnread({ conversationId });
  },
  // An inbox response that was on its way may have taken the mark back.
  onSuccess: ({ queryClient }, { zun }) => refreshBothInboxTops(queryClient, zun),
});
