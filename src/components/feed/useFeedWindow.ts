import { useState } from 'react';
import { useMixedFeedItemsWithRefreshOnMount } from '@/api/feedItems';
import { ResultReturnedNullError } from '@/app/errors/errors';
import { trackError } from '@/app/errors/trackError';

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
  const [count, setCount] = useState(step);
  const [settledError, setSettledError] = useState<unknown>(null);

  return {
    // The whole list stays the same object while a page loads: a copy would make the list report its end again.
    rows: count < feedItems.length ? feedItems.slice(0, count) : feedItems,
    isWaiting: feed.isPending,
    isRefreshing: feed.isFetchingPreviousPage,
    /** Until the next attempt. */
    hasFailed: !!error && error !== settledError,
    hasNextPage,
    showMore: () => {
      setSettledError(error);
      setCount(count + step);
      if (count + step >= feedItems.length && hasNextPage && !isFetchingNextPage) void fetchNextPage();
    },
    refresh: fetchPreviousPage,
    retry: () => {
      setSettledError(error);
      void fetchPreviousPage();
    },
  };
};
