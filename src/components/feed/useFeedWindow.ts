/*
 * Joins a paged feed query to the window of rows shown from it. Fetched items pass through
 * useShownFeed, which decides what is visible and how close the end is; showMore then widens the
 * window and, near the end, requests the next page. A failure is reported until showMore or retry
 * marks that error as settled.
 */
import { useState } from 'react';
import { useMixedFeedItemsWithRefreshOnMount } from '@/api/feed/feedItems';
import { ResultReturnedNullError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useShownFeed } from './useShownFeed';

/** These feeds open with their cached pages. */
const longLivedFeeds = new Set(['home', 'following']);
const newestFirst = { type: 'reverse-chron' };

const reportEmptyResponse = () =>
  trackError(new ResultReturnedNullError({ screenOrProviderId: 'FeedContent' }));

/** The rows shown so far; reveals more rows and fetches more pages as the end approaches. */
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
    skipPurge: longLivedFeeds.has(feedKey),
    updateState: true,
    sortMode: isNewestFirst ? newestFirst : undefined,
    onNullFeedItemsResponse: reportEmptyResponse,
  });
  const { error, hasNextPage, isFetchingNextPage, fetchNextPage, fetchPreviousPage } = feed;
  const { isNearEnd, ...shown } = useShownFeed(feed.feedItems, !hasNextPage);
  const [settledError, setSettledError] = useState<unknown>(null);

  return {
    ...shown,
    isWaiting: feed.isPending,
    isRefreshing: feed.isFetchingPreviousPage,
    /** Until the next attempt. */
    hasFailed: !!error && error !== settledError,
    hasNextPage,
    showMore: () => {
      // Errors are compared by identity, so a later attempt that fails with a new error object is
      // reported again.
      setSettledError(error);
      shown.showMore();
      // isNearEnd dates from the render before this reveal: with 12 loaded, 5 shown doesn't fetch
      // and 10 shown does.
      if (isNearEnd && hasNextPage && !isFetchingNextPage) void fetchNextPage();
    },
    refresh: fetchPreviousPage,
    retry: () => {
      setSettledError(error);
      void fetchPreviousPage();
    },
  };
};
