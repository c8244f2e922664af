import type { GroupInviteEmbed, MediaRecord, UrlEmbed, VideoEmbed } from './QuibEmbeds';
import type { QuibRecord } from './QuibRecord';
import type { UserRecord } from './UserRecord';

/** Every type but "text" and "rich_announcement" is shown as a system line. */
export type DirectQuibMessageType =
  | 'text'
  | 'rich_announcement'
  | 'pin_message'
  | 'group_membership_addition'
  | 'group_membership_removal'
  | 'group_name_change'
  | 'message_ttl_change';

/** Enough of a user to render a message without a lookup. */
export type DirectQuibUserContext = Pick<UserRecord, 'zun' | 'username' | 'displayName' | 'pfp'>;

/** The resolved links of a message's text. */
export type DirectQuibMessageMetadata = {
  medias?: MediaRecord[];
  videos?: VideoEmbed[];
  urls?: UrlEmbed[];
  quibs?: QuibRecord[];
  groupInvites?: GroupInviteEmbed[];
};

export type DirectQuibMessageViewerContext = {
  focused?: boolean;
  /** This was the newest message when the viewer last read the conversation. */
  isLastReadMessage?: boolean;
  /** The viewer's own reactions. */
  reactions?: string[];
  /** Built on the device and not yet confirmed by the backend. */
  isOptimistic?: boolean;
};

export type RichAnnouncement = {
  title?: string;
  body?: string;
  imageUrl?: string;
  actionTitle?: string;
  actionTarget?: string;
};

export type DirectQuibMessage = {
  conversationId: string;
  /** Chosen by the sender. */
  messageId: string;
  /** The backend may send types that this version doesn't know. */
  type: DirectQuibMessageType | (string & {});
  message: string;
  senderZun: number;
  serverTimestamp: number;
  reactions: { reaction: string; count: number }[];
  metadata?: DirectQuibMessageMetadata;
  payload?: { type: 'rich_announcement'; payload: RichAnnouncement };
  inReplyTo?: Pick<
    DirectQuibMessage,
    'messageId' | 'message' | 'metadata' | 'serverTimestamp' | 'senderContext'
  >;
  mentions?: { user: UserRecord }[];
  hasMention: boolean;
  isPinned: boolean;
  isDeleted: boolean;
  senderContext: DirectQuibUserContext;
  /** The user who was added, removed, joined or left. */
  actionTargetUserContext?: DirectQuibUserContext;
  viewerContext?: DirectQuibMessageViewerContext;
};

/** One member's reaction to a message. */
export type DirectQuibReactionEntry = { zun: number; reaction: string };
