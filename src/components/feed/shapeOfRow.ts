import { FeedItemType, type MixedFeedItem } from '@/api/feed/feedPages';
import type { QuibRecord } from '@/api/records/QuibRecord';

const shapeOfEmbeds = ({ embeds }: QuibRecord) => {
  if (!embeds) return 'text';
  if (embeds.images.length) return 'pictures';
  return embeds.urls.length || embeds.quibs?.length || embeds.videos?.length ? 'cards' : 'text';
};

/** A row that leaves the screen hands its views to the next of its shape; what only one of them has is drawn anew. */
export const shapeOfRow = (entry: MixedFeedItem) => {
  if (entry.type !== FeedItemType.Quib) return entry.type;
  const { quib, replies, pinned } = entry.item;
  return `${shapeOfEmbeds(quib)} ${!!replies?.length && !pinned}`;
};
