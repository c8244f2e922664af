import { buildFeedItemsKey } from '@/api/feed/feedItems';

const CHANNEL_FEED_TYPES = ['default', 'curated', 'priority', 'members'] as const;

export const channelFeedKeys = ({ channelKey }: { channelKey: string }) =>
  CHANNEL_FEED_TYPES.map(feedType => buildFeedItemsKey({ feedKey: channelKey, feedType }));
