import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { MixedFeedItem } from '@/api/feed/feedPages';
import type { FeedListRef } from './FeedFlashList';
import { scrollToOffset } from './shell/useScrollToTopWithOffset';
import { keepReadingPosition, showFeed } from './shownFeed';

const step = 5;

/**
 * The items that a feed list shows. At the top it shows the newest; further down, a refresh keeps the reading
 * position.
 */
export const useShownFeed = (feed: readonly MixedFeedItem[], isWhole: boolean) => {
  const list = useRef<FeedListRef>(null);
  const [shown, setShown] = useState(() => showFeed(feed, step));

  const follow = useEffectEvent(() => {
    if (feed === shown.feed) return;
    const isRead = (list.current?.getAbsoluteLastScrollOffset() ?? 0) > 1;
    if (isRead && feed.length) {
      setShown(previous => keepReadingPosition(previous, feed, isWhole));
      return;
    }
    // The list would otherwise keep its position, leaving the new items off screen.
    if (feed[0] !== shown.feed[0]) void scrollToOffset(list.current, 0);
    setShown(previous => showFeed(feed, previous.count));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs before paint whenever the feed changes
  useLayoutEffect(() => follow(), [feed]);

  const { entries, count } = shown;
  return {
    list,
    // Return the same array when all rows are shown: a copy would make the list report its end again.
    rows: count < entries.length ? entries.slice(0, count) : entries,
    isNearEnd: count + step >= entries.length,
    showMore: () => setShown(previous => ({ ...previous, count: previous.count + step })),
    /** Drops the items kept from a replaced feed. */
    catchUp: () => setShown(previous => (previous.past ? showFeed(previous.feed, previous.count) : previous)),
  };
};
