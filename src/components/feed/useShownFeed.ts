import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { MixedFeedItem } from '@/api/feed/feedPages';
import type { FeedListRef } from './FeedFlashList';
import { scrollToOffset } from './shell/useScrollToTopWithOffset';
import { keepPlace, showFeed } from './shownFeed';

const step = 5;

/**
 * What a list shows of a feed. Somebody at its top sees whatever is newest; who reads further down keeps their place,
 * whatever a refresh brings.
 */
export const useShownFeed = (feed: readonly MixedFeedItem[], isWhole: boolean) => {
  const list = useRef<FeedListRef>(null);
  const [shown, setShown] = useState(() => showFeed(feed, step));

  const follow = useEffectEvent(() => {
    if (feed === shown.feed) return;
    const isRead = (list.current?.getAbsoluteLastScrollOffset() ?? 0) > 1;
    if (isRead && feed.length) {
      setShown(held => keepPlace(held, feed, isWhole));
      return;
    }
    // By itself a list keeps its place, and what is newer out of sight.
    if (feed[0] !== shown.feed[0]) void scrollToOffset(list.current, 0);
    setShown(held => showFeed(feed, held.count));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each change of the feed, before it is seen
  useLayoutEffect(() => follow(), [feed]);

  const { entries, count } = shown;
  return {
    list,
    // The whole list stays the same object while a page loads: a copy would make the list report its end again.
    rows: count < entries.length ? entries.slice(0, count) : entries,
    isNearEnd: count + step >= entries.length,
    showMore: () => setShown(held => ({ ...held, count: held.count + step })),
    /** Lets go of another feed that was still being read. */
    catchUp: () => setShown(held => (held.past ? showFeed(held.feed, held.count) : held)),
  };
};
