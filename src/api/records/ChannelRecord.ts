import type { MiniAppEmbed, VellomireFrame } from './QuibEmbeds';
import type { UserRecord } from './UserRecord';

export type ChannelViewerContext = {
  following?: boolean;
  isMember?: boolean;
  /** -1 or undefined when the channel is not a favourite. */
  favoritePosition?: number;
  enableNotifications?: boolean;
  canQuib?: boolean;
  hasUnseenItems?: boolean;
  activityRank?: number;
  /** Sent with a role invite. */
  membersYouKnow?: { users: UserRecord[]; totalCount: number };
};

export type ChannelRecord = {
  key: string;
  /** "channel", or another value for built-in feeds. */
  type?: string;
  name?: string;
  description?: string;
  descriptionMentionedUsernames?: string[];
  imageUrl?: string;
  fastImageUrl?: string;
  headerImageUrl?: string;
  headerAction?: { title: string; target: string };
  headerActionMetadata?: { frame?: VellomireFrame; frameEmbedNext?: MiniAppEmbed };
  followerCount?: number;
  memberCount?: number;
  publicQuibbing?: boolean;
  inviteCode?: string;
  feeds?: { type: string; name: string }[];
  showQuibSourceLabels?: boolean;
  showQuibTags?: boolean;
  /** On a quib's channel: the author's role in it. */
  authorContext?: { role?: string; restricted?: boolean; banned?: boolean };
  viewerContext?: ChannelViewerContext;
};
