import type { ChannelRecord } from '@/api/records/ChannelRecord';

/** Built-in feeds are shown by name, channels by image and key. */
const builtInFeeds = new Set(['trending', 'trending-frames', 'all-channels', 'following']);

export const describeFeed = ({ key, name = '' }: Pick<ChannelRecord, 'key' | 'name'>) => {
  if (!builtInFeeds.has(key)) return { title: `/${key}`, hasImage: true };
  return { title: key === 'trending' ? 'Trending Quibs' : name, hasImage: false };
};
