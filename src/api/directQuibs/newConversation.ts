/*
 * Fills in a complete conversation record from users that the device already knows, with counts at
 * zero and the viewer as admin, so it can be used like a fetched one. The first of
 * `counterParties` also becomes the viewer's `counterParty`, which stays undefined if the list is
 * empty.
 */
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { directQuibConversationMessageTTLDays } from './directQuibConstants';

/**
 * `counterParties` must leave out the current user, who is appended to the participants and would
 * otherwise stand there twice.
 */
type NewConversation = { conversationId: string; currentUser: UserRecord; counterParties: UserRecord[] };

/** The record of a one-to-one conversation that the backend doesn't have yet. */
export const buildNewConversation = ({
  conversationId,
  currentUser,
  counterParties,
}: NewConversation): DirectQuibConversation => ({
  conversationId,
  isGroup: false,
  participants: [...counterParties, currentUser],
  adminZuns: [],
  removedZuns: [],
  activeParticipantsCount: 0,
  createdAt: Date.now(),
  lastReadTime: 0,
  selfLastReadTime: 0,
  unreadCount: 0,
  hasMention: false,
  muted: false,
  pinnedMessages: [],
  hasPinnedMessages: false,
  messageTTLDays: directQuibConversationMessageTTLDays,
  isCollectionTokenGated: false,
  viewerContext: {
    access: 'admin',
    category: 'default',
    archived: false,
    muted: false,
    pinned: false,
    manuallyMarkedUnread: false,
    unreadCount: 0,
    unreadMentionsCount: 0,
    lastReadAt: 0,
    counterParty: counterParties[0],
  },
});
