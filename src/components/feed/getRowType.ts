import { FeedItemType, type MixedFeedItem } from '@/api/feed/feedPages';
import type { QuibRecord } from '@/api/records/QuibRecord';

const getEmbedsType = ({ embeds }: QuibRecord) => {
  if (!embeds) return 'text';
  if (embeds.images.length) return 'pictures';
  return embeds.urls.length || embeds.quibs?.length || embeds.videos?.length ? 'cards' : 'text';
};

/** The row's recycling type: rows of the same type have similar views, so little has to be remounted. */
export const getRowType = (entry: MixedFeedItem) => {
  if (entry.type !== FeedItemType.Quib) return entry.type;
  const { quib, replies, pinned } = entry.item;
  return `${getEmbedsType(quib)} ${!!replies?.length && !pinned}`;
};
