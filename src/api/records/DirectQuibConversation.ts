import type { DirectQuibMessage } from './DirectQuibMessage';
import type { UserRecord } from './UserRecord';

export type DirectQuibInboxCategory = 'default' | 'request' | 'archived';

/** "deleted" names no inbox: the conversation leaves them all. */
export type DirectQuibCategoryTarget = DirectQuibInboxCategory | 'deleted';

export type DirectQuibInboxFilter = 'unread' | 'group' | '1-1';

export type DirectQuibMembershipAction = 'add' | 'remove' | 'promote' | 'demote';

type ReactionToViewer = {
  zun: number;
  username?: string;
  reaction: string;
  reactedMessage?: string;
  timestamp: number;
};

export type DirectQuibConversationViewerContext = {
  access?: 'admin' | 'read' | (string & {});
  category?: DirectQuibInboxCategory;
  archived?: boolean;
  muted?: boolean;
  pinned?: boolean;
  manuallyMarkedUnread?: boolean;
  unreadCount?: number;
  unreadMentionsCount?: number;
  unreadReactionMessage?: ReactionToViewer;
  lastReadAt?: number;
  counterParty?: UserRecord;
  inviter?: UserRecord;
  tag?: string;
};

export type DirectQuibConversation = {
  conversationId: string;
  isGroup: boolean;
  name?: string;
  description?: string;
  photoUrl?: string;
  /** Includes those who left or were removed; they are in `removedZuns`. */
  participants: UserRecord[];
  adminZuns?: number[];
  removedZuns?: number[];
  activeParticipantsCount?: number;
  createdAt?: number;
  lastMessage?: DirectQuibMessage;
  /** How far the other party has read. */
  lastReadTime?: number;
  selfLastReadTime?: number;
  unreadCount?: number;
  hasMention?: boolean;
  muted?: boolean;
  pinnedMessages?: DirectQuibMessage[];
  hasPinnedMessages?: boolean;
  messageTTLDays?: number;
  isCollectionTokenGated?: boolean;
  groupPreferences?: { membersCanInvite?: boolean; periodicallyValidateMemberships?: boolean };
  viewerContext?: DirectQuibConversationViewerContext;
};

/** A page of an inbox, with the summary of the other inboxes shown in its header. */
export type DirectQuibInboxResult = {
  conversations: DirectQuibConversation[];
  requestsCount?: number;
  hasUnreadRequests?: boolean;
  hasArchived?: boolean;
};
