/*
 * Reads who reacted to a message, page by page, and gives or takes back the viewer's own reaction.
 * A change first edits the message in the cached list, then goes to the backend, and names the
 * reaction lists as outdated. Those lists are cached apart from the messages, so the optimistic
 * edit doesn't reach them.
 */
import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { DirectQuibReactionEntry } from '@/api/records/DirectQuibMessage';
import { editMessage, getCachedMessages, type OfMessage } from './messageEdits';
import { hasReacted, setReaction } from './messagePages';

/**
 * `zun` separates the cached lists by viewer and isn't sent with the request.
 */
type OfViewer = OfMessage & { zun: number };

const plaintextDirectQuibReactions = pagedFamily({
  key: ({ zun, conversationId, messageId }: Partial<OfViewer>) =>
    compactQueryKey(['plaintextDirectQuibReactions', zun, conversationId, messageId]),
  fetch: async ({ apiClient }: FamilyTools, { conversationId, messageId }: OfViewer, cursor) =>
    requireResult(
      'getDirectQuibConversationReactionsV3',
      await apiClient.getDirectQuibConversationReactionsV3({ conversationId, messageId, cursor, limit: 100 }),
      'reactions',
    ),
  itemsOf: page => page.result.reactions,
  // One user can give several reactions, so the id needs both parts, as in `7:👍`.
  idOf: ({ zun, reaction }: DirectQuibReactionEntry) => `${zun}:${reaction}`,
});

export const { use: usePlaintextDirectQuibReactions } = plaintextDirectQuibReactions;

const defineReaction = (isGiven: boolean) =>
  defineWrite({
    optimistic: ({ queryClient }, input: OfMessage & { reaction: string }) => {
      const { conversationId, messageId, reaction } = input;
      // Read before the edit, which would overwrite the answer. A message that isn't cached counts
      // as not reacted to.
      const wasGiven = getCachedMessages(queryClient, conversationId).some(
        message => message.messageId === messageId && hasReacted(message, reaction),
      );
      editMessage(queryClient, input, message => setReaction(message, reaction, isGiven));
      // Goes back to `wasGiven` and not to the opposite of `isGiven`, so a failed repeat of 👍
      // keeps the earlier one. It edits the message as it is by then, which preserves other
      // changes made meanwhile.
      return () => editMessage(queryClient, input, message => setReaction(message, reaction, wasGiven));
    },
    call: async ({ apiClient }, { conversationId, messageId, reaction }) => {
      const operation = isGiven
        ? 'putDirectQuibConversationReactionsV3'
        : 'deleteDirectQuibConversationReactionsV3';
      return (await apiClient[operation]({ conversationId, messageId, reaction })).data?.result;
    },
    // The input has no viewer, so the key is built without any parts instead of naming one list.
    invalidates: () => [plaintextDirectQuibReactions.buildKey({})],
  });

export const useAddReactionToPlaintextDirectQuib = defineReaction(true);
export const useRemoveReactionFromPlaintextDirectQuib = defineReaction(false);
