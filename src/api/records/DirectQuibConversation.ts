import type { UserRecord } from './UserRecord';

type ReactionToViewer = {
  zun: number;
  username?: string;
  reaction: string;
  reactedMessage?: string;
  timestamp: number;
};

export type DirectQuibConversationViewerContext = {
  access?: 'admin' | 'read' | (string & {});
  category?: string;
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

export type DirectQuibMessage = {
  conversationId: string;
  messageId: string;
  type: string;
  message: string;
  senderZun: number;
  serverTimestamp: number;
  [field: string]: unknown;
};

export type DirectQuibConversation = {
  conversationId: string;
  isGroup: boolean;
  name?: string;
  description?: string;
  photoUrl?: string;
  participants: UserRecord[];
  adminZuns?: number[];
  removedZuns?: number[];
  activeParticipantsCount?: number;
  createdAt?: number;
  lastMessage?: DirectQuibMessage;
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
