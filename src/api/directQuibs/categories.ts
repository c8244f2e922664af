/*
 * Moves conversations between the cached inbox lists ahead of the backend's answer, and sends the
 * requests that make the move real. `moveLocally` does the cache work and returns an undo for a
 * failed write. Invite answers and category writes with `enabled` false go through
 * `moveWithoutRequest`, which also refetches the target list if the conversation wasn't cached.
 */
import type { QueryClient } from '@tanstack/react-query';
import { defineWrite } from '@/api/cache/write';
import type { DirectQuibCategoryTarget, DirectQuibInboxCategory } from '@/api/records/DirectQuibConversation';
import { updateConversation } from './conversations';
import {
  addConversationToInbox,
  editInbox,
  getFromInbox,
  invalidateInbox,
  removeConversationFromCategory,
} from './inbox';
import { editSummary } from './inboxPages';
import type { OwnConversation } from './readState';

type Move = OwnConversation & {
  fromCategory?: DirectQuibInboxCategory;
  toCategory: DirectQuibCategoryTarget;
};

const updateSummary = (queryClient: QueryClient, { zun, fromCategory, toCategory }: Move) => {
  // Counted down only once: a running fetch repeats the edit.
  let remaining: number | undefined;
  // The summary is edited in the pages of the default category, whichever lists the conversation
  // moves between.
  editInbox(queryClient, { zun, category: 'default' }, pages =>
    editSummary(pages, ({ requestsCount = 0, hasArchived }) => {
      // The first run fixes the number and later runs reuse it. Moving a request with a count of 3
      // gives 2, and a repeat gives 2 again, not 1. A count of 0 stays 0.
      remaining ??= fromCategory === 'request' ? Math.max(requestsCount - 1, 0) : requestsCount;
      return { requestsCount: remaining, hasArchived: hasArchived || toCategory === 'archived' };
    }),
  );
};

/** Moves a conversation between the cached lists. The undo leaves the lists' order and counts to a refetch. */
export const moveLocally = (queryClient: QueryClient, move: Move) => {
  const { zun, conversationId, fromCategory, toCategory } = move;
  const from = { zun, category: fromCategory, conversationId };
  // There is no list of deleted conversations. Without `to`, the steps that add the conversation
  // and update its copies are skipped.
  const to = toCategory === 'deleted' ? undefined : { zun, category: toCategory, conversationId };

  // Has to come before the removal, which would take away the copy that is added to the target
  // list and put back by the undo.
  const { conversation } = getFromInbox(queryClient, from);
  if (fromCategory) removeConversationFromCategory(queryClient, from);
  if (to && conversation) addConversationToInbox(queryClient, { ...to, conversation });
  const undoUpdate =
    to &&
    updateConversation(queryClient, {
      conversationId,
      viewerContext: { category: to.category, archived: to.category === 'archived' },
    });
  updateSummary(queryClient, move);

  return {
    wasListed: !!conversation,
    undo: () => {
      // Gives the changed fields their old values first, then moves the conversation back, using
      // the copy read before the move.
      undoUpdate?.();
      if (to && conversation) removeConversationFromCategory(queryClient, to);
      if (conversation) addConversationToInbox(queryClient, { ...from, conversation });
      void invalidateInbox(queryClient, { zun });
    },
  };
};

/** For a move that another request makes. A conversation that no list held has to come from the backend. */
const moveWithoutRequest = (queryClient: QueryClient, move: Move) => {
  const { wasListed, undo } = moveLocally(queryClient, move);
  if (!wasListed && move.toCategory !== 'deleted')
    void invalidateInbox(queryClient, { zun: move.zun, category: move.toCategory });
  return undo;
};

/** With `enabled` false, only the cache changes. */
export const useAlterPlaintextDirectQuibConversationCategory = defineWrite({
  // `enabled` is taken out of the input here so that it doesn't become part of the move.
  optimistic: ({ queryClient }, { enabled = true, ...move }: Move & { enabled?: boolean }) =>
    enabled ? moveLocally(queryClient, move).undo : moveWithoutRequest(queryClient, move),
  call: async ({ apiClient }, { conversationId, toCategory: category, enabled = true }) => {
    const target = { conversationId };
    return enabled
      ? (await apiClient.postDirectQuibConversationCategorizationV3({ conversationId, category }, { target }))
          .data
      : undefined;
  },
});

const defineInviteAnswer = (
  toCategory: 'default' | 'deleted',
  operation: 'postDirectQuibAcceptGroupInviteV3' | 'postDirectQuibDeclineGroupInviteV3',
) =>
  defineWrite({
    // An invite is taken to be listed under requests, so answering it also lowers the requests
    // count. After a decline nothing is refetched here, as the target is `deleted`.
    optimistic: ({ queryClient }, { zun, conversationId }: OwnConversation) =>
      moveWithoutRequest(queryClient, { zun, conversationId, fromCategory: 'request', toCategory }),
    call: async ({ apiClient }, { conversationId }) => {
      await apiClient[operation]({ conversationId });
    },
  });

export const useAcceptGroupInvite = defineInviteAnswer('default', 'postDirectQuibAcceptGroupInviteV3');
export const useDeclineGroupInvite = defineInviteAnswer('deleted', 'postDirectQuibDeclineGroupInviteV3');
