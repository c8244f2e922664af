/**
 * Notifications, inbox and zint transactions are counted, while a channel feed only tells whether
 * it has new items.
 */
export type ChannelFeedUnseenStatus = { channelKey: string; hasNewItems: boolean };

export type UnseenCounts = {
  notificationsCount: number;
  notificationTabs: { tab: string; unseenCount: number }[];
  inboxCount: number;
  channelFeeds: ChannelFeedUnseenStatus[];
  zintTransactionCount: number;
};
