import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { useMixedFeedItemsWithRefreshOnMount } from '@/api/feedItems';
import { ResultReturnedNullError } from '@/app/errors/errors';
import { trackError } from '@/app/errors/trackError';
import type { FeedListRef } from './FeedFlashList';
import { scrollToOffset } from './shell/useScrollToTopWithOffset';
import { keepPlace, showFeed } from './shownFeed';

/** These open with what was last seen of them. */
const lastingFeeds = new Set(['home', 'following']);
const step = 5;
const newestFirst = { type: 'reverse-chron' };

const reportEmptyAnswer = () =>
  trackError(new ResultReturnedNullError({ screenOrProviderId: 'FeedContent' }));

/** The rows of a feed that are shown so far; more of them, and more pages, as the end comes near. */
export const useFeedWindow = ({
  feedKey,
  feedType,
  isNewestFirst = false,
}: {
  feedKey: string;
  feedType: string;
  isNewestFirst?: boolean;
}) => {
  const feed = useMixedFeedItemsWithRefreshOnMount({
    feedKey,
    feedType,
    skipPurge: lastingFeeds.has(feedKey),
    updateState: true,
    sortMode: isNewestFirst ? newestFirst : undefined,
    onNullFeedItemsResponse: reportEmptyAnswer,
  });
  const { feedItems, error, hasNextPage, isFetchingNextPage, fetchNextPage, fetchPreviousPage } = feed;
  const [settledError, setSettledError] = useState<unknown>(null);
  const list = useRef<FeedListRef>(null);
  const [shown, setShown] = useState(() => showFeed(feedItems, step));
  const { entries, count } = shown;

  const follow = useEffectEvent(() => {
    if (feedItems === shown.feed) return;
    const isRead = (list.current?.getAbsoluteLastScrollOffset() ?? 0) > 1;
    if (isRead && feedItems.length) {
      setShown(keepPlace(shown, list.current?.getFirstVisibleIndex() ?? 0, feedItems));
      return;
    }
    // By itself a list keeps its place, and what is newer out of sight.
    if (feedItems[0] !== shown.feed[0]) void scrollToOffset(list.current, 0);
    setShown(showFeed(feedItems, count));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each change of the feed, before it is seen
  useLayoutEffect(() => follow(), [feedItems]);

  return {
    list,
    // The whole list stays the same object while a page loads: a copy would make the list report its end again.
    rows: count < entries.length ? entries.slice(0, count) : entries,
    isWaiting: feed.isPending,
    isRefreshing: feed.isFetchingPreviousPage,
    /** Until the next attempt. */
    hasFailed: !!error && error !== settledError,
    hasNextPage,
    showMore: () => {
      setSettledError(error);
      setShown({ ...shown, count: count + step });
      if (count + step >= entries.length && hasNextPage && !isFetchingNextPage) void fetchNextPage();
    },
    /** Lets go of what the feed has lost. */
    catchUp: () => setShown(held => (held.lost ? showFeed(held.feed, held.count) : held)),
    refresh: fetchPreviousPage,
    retry: () => {
      setSettledError(error);
      void fetchPreviousPage();
    },
  };
};
