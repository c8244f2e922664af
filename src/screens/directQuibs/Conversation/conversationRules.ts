import { isRefusal } from '@/api/client/apiErrors';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';

export type ReplyTarget = { directQuib: DirectQuibMessage; replyToSenderDisplayName: string };

export type MessagesListHandle = {
  /** Returns to the newest messages if a jump has left them. */
  prepareForNewMessage: () => void;
  /** Without `immediately`, only a list that is near its end moves. */
  scrollToEnd: (immediately?: boolean) => void;
};

type Loading = { create: boolean; isCached: boolean; isFetching: boolean; error: unknown };

/** A failed refresh must not close a chat that is being written in, unless the backend refused it. */
export const conversationView = ({ create, isCached, isFetching, error }: Loading) => {
  if (create) return 'chat';
  if (isRefusal(error)) return 'notFound';
  if (isCached) return 'chat';
  return error && !isFetching ? 'retry' : 'loading';
};

export const canInviteToGroup = ({ isGroup, viewerContext, groupPreferences }: DirectQuibConversation) =>
  isGroup && (viewerContext?.access === 'admin' || !!groupPreferences?.membersCanInvite);
