import { FeedItemType, type MixedFeedItem } from '@/api/feed/feedPages';

/**
 * The row's recycling type: one quib, or a quib with its reply. Each type keeps spare rows mounted, and those cost
 * more in every frame than finer types would save in remounted embeds.
 */
export const getRowType = (entry: MixedFeedItem) => {
  if (entry.type !== FeedItemType.Quib) return entry.type;
  const { replies, pinned } = entry.item;
  return replies?.length && !pinned ? 'quibWithReply' : 'quib';
};
