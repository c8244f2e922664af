import { replaceEqualDeep } from '@tanstack/react-query';
import { type FamilyTools, useOperation } from '@/api/cache/family';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { mapSharing } from '@/utilities/records';
import type { OfConversation } from './conversations';
import { editMessages } from './messageEdits';
import { buildDirectQuibConversationRecentMessagesFetcher } from './messages';

const ownReactions = (message: DirectQuibMessage) => message.viewerContext?.reactions?.join() ?? '';

/** Takes over what other people did to a message, unless the viewer's own change hasn't reached the backend yet. */
export const adoptChanges = (shown: DirectQuibMessage, fetched: DirectQuibMessage | undefined) => {
  if (!fetched || shown.isDeleted) return shown;
  if (fetched.isDeleted) return fetched;
  const reactions = ownReactions(shown) === ownReactions(fetched) ? fetched.reactions : shown.reactions;
  return replaceEqualDeep(shown, { ...shown, reactions, isPinned: fetched.isPinned });
};

const bindRefreshChanges =
  (tools: FamilyTools) =>
  async ({ conversationId }: OfConversation) => {
    const { result } = await buildDirectQuibConversationRecentMessagesFetcher(tools, { conversationId })();
    const fetched = new Map(result.messages.map(message => [message.messageId, message]));
    editMessages(tools.queryClient, conversationId, messages =>
      mapSharing(messages, message => adoptChanges(message, fetched.get(message.messageId))),
    );
  };

/** Brings the deletions, reactions and pins of the newest messages up to date with one request, however many pages are loaded. */
export const useRefreshMessageChanges = () => useOperation(bindRefreshChanges);
