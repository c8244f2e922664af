/*
 * Builds the keys of feed rows. A quib's key does not depend on its position, while that of any
 * other row starts with its index.
 */
import { FeedItemType, type MixedFeedItem } from '@/api/feed/feedPages';
import type { FeedItem } from '@/api/records/FeedItem';

/** A quib and its requib can appear in the same feed. */
const extractQuibFeedItemKey = ({ id, quib }: Pick<FeedItem, 'id'> & { quib: { requib?: unknown } }) =>
  `${id}|${!!quib.requib}`;

export const extractMixedFeedItemKey = ({ type, item }: MixedFeedItem, index: number) => {
  if (type === FeedItemType.Quib) return extractQuibFeedItemKey(item);
  // Rows of other types have no users to add, so their key is the index alone.
  const users = type === FeedItemType.UserRecommendations ? item.users : [];
  return [index, ...users.map(({ zun }) => zun)].join('|');
};
