/*
 * Works out which entries the manage sheet offers for a conversation, and in what order, from its
 * kind and the viewer's own state in it.
 */
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';

/** Options that close the sheet and write at once. */
export type ConversationAction =
  'pin' | 'unpin' | 'mute' | 'unmute' | 'markUnread' | 'markRead' | 'archive' | 'unarchive';

export type ManageOption = ConversationAction | 'muteUser' | 'delete' | 'leave';

const when = (isOffered: unknown, option: ManageOption) => (isOffered ? [option] : []);

export const manageOptions = (
  { isGroup, adminZuns, viewerContext }: DirectQuibConversation,
  viewerZun: number,
): ManageOption[] => {
  const { category, counterParty, pinned, muted, manuallyMarkedUnread, unreadCount } = viewerContext ?? {};
  // Gives muteUser and delete, or delete alone when counterParty is missing. A group request falls
  // through to the full list.
  if (!isGroup && category === 'request') return [...when(counterParty, 'muteUser'), 'delete'];
  // A one-to-one chat with unreadCount 3 gets both markUnread and markRead, a group only markRead.
  return [
    pinned ? 'unpin' : 'pin',
    muted ? 'unmute' : 'mute',
    ...when(!manuallyMarkedUnread && !(isGroup && unreadCount), 'markUnread'),
    ...when(manuallyMarkedUnread || unreadCount, 'markRead'),
    category === 'archived' ? 'unarchive' : 'archive',
    ...when(!isGroup, 'delete'),
    ...when(isGroup && !adminZuns?.includes(viewerZun), 'leave'),
  ];
};
