import type { ChannelInvite } from './ChannelDetails';
import type { ChannelRecord } from './ChannelRecord';
import type { FrameDetails } from './FrameDetails';
import type { QuibRecord } from './QuibRecord';
import type { UserRecord } from './UserRecord';

export const notificationGroupTypes = [
  'quib-mention',
  'quib-reply',
  'quib-quote',
  'requib',
  'quib-reaction',
  'quib-tip',
  'follow',
  'nearby',
  'allocated-new-invites',
  'invitee-signed-up',
  'generic',
  'verify',
  'set-location',
  'channel-suggestion',
  'new-quib',
  'new-quib-in-channel',
  'dormant-user-new-quib',
  'quib-boosted',
  'can-boost',
  'channel-launch',
  'creator-reward',
  'trending-channel',
  'channel-follow',
  'unfollowed-quib-reply',
  'channel-warning',
  'active-badge',
  'trending-quib',
  'channel-streak',
  'channel-streak-ended',
  'channel-streak-update',
  'report-action',
  'payment-received',
  'user-boost',
  'spammy-replies',
  'channel-role-invite',
  'channel-role-accept',
  'channel-pinned-quib',
  'connect-account',
  'frame-generic',
  'featured-frame',
] as const;

export type NotificationGroupType = (typeof notificationGroupTypes)[number];

type Notice = { title?: string; description?: string; cta?: { text?: string; target?: string } };

/** Each type of notification fills in a few of these. */
export type NotificationContent = Notice & {
  mobileOverride?: Notice & { hideCta?: boolean };
  body?: string;

  quib?: QuibRecord;
  requibbedQuib?: QuibRecord;
  reaction?: { quibHash: string };
  parentQuibText?: string;
  reportQuibReason?: string;

  channel?: ChannelRecord;
  channelKey?: string;
  channelName?: string;
  channelImageUrl?: string;
  followers?: UserRecord[];
  numFollowers?: number;
  role?: ChannelInvite['role'];
  streak?: {
    streakCount: number;
    channel: { key: string };
    metadata?: { expiresAtTimestamp: number | string };
  };

  location?: { description: string };
  allocatedInvitesCount?: number;
  badgeAction?: string;
  rewardCents?: number;
  rewardDate?: number | string;
  txChainId?: number | string;
  txHash?: string;
  /** The amount is a whole number of millionths of a dollar. */
  payment?: { amount: string; transactionHash: string };

  frame?: FrameDetails;
  notificationId?: string;
  targetUrl?: string;
};

export type NotificationPreviewItem = {
  /** For channel suggestions and role invites, the channel's key. */
  id: string;
  type: string;
  actor?: UserRecord;
  timestamp?: number;
  content: NotificationContent;
};

/** The quibs that come with their author. Of others, some types only hold a few fields. */
export const wholeQuibsOf = (items: readonly NotificationPreviewItem[] = []) =>
  items.flatMap(item => (item?.content?.quib?.author ? item.content.quib : []));

/** Notifications of one kind, grouped by the backend. */
export type NotificationGroupRecord = {
  /** Parts joined by ":", of which the first is the tab. */
  id: string;
  /** A `NotificationGroupType`, or a type that this version doesn't know. */
  type: string;
  isUnread: boolean;
  totalItemCount: number;
  previewItems: NotificationPreviewItem[];
};

export const extractNotificationTabFromGroupId = (groupId: string) => groupId.split(':')[0];
