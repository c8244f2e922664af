/*
 * Shows the user's bookmarked quibs as one endless list. The query's pages are flattened into a
 * single array, which feeds the duplicate key check, the list and the choice of the empty state.
 * Reaching the end fetches the next page, while pulling down goes through a helper that is given
 * the query's key and `refetch`. Each visit to the screen is also counted in analytics.
 */
import { useFocusEffect } from '@react-navigation/native';
import { FlashList } from '@shopify/flash-list';
import { useCallback } from 'react';
import { buildBookmarkedQuibsKey, useBookmarkedQuibsWithRefreshOnMount } from '@/api/quibLists';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { SharedAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { useCommonFlatListExtraData } from '@/components/lists/useCommonFlatListExtraData';
import { usePullToRefreshInfiniteFirstPageOnly } from '@/components/lists/usePullToRefreshInfiniteFirstPageOnly';
import { useReportErrorOnDuplicateKeys } from '@/components/lists/useReportErrorOnDuplicateKeys';
import { extractQuibKey } from '@/components/quibs/layout';
import { Quib } from '@/components/quibs/Quib';
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';

const usePullToRefreshBookmarkedQuibs = ({ refetch }: { refetch: () => Promise<unknown> }) =>
  usePullToRefreshInfiniteFirstPageOnly(buildBookmarkedQuibsKey(), refetch);

/**
 * Defined outside the component so that its identity stays the same across renders.
 */
const renderQuib = ({ item }: { item: QuibRecord }) => <Quib quib={item} shouldFadeInImages />;

const BookmarksScreenContent = () => {
  const { data, refetch, fetchNextPage } = useBookmarkedQuibsWithRefreshOnMount();
  const quibs = data.pages.flatMap(page => page.result.bookmarks);
  useReportErrorOnDuplicateKeys('BookmarksScreen', quibs, extractQuibKey);
  const { refreshControl } = usePullToRefreshBookmarkedQuibs({ refetch });
  const extraData = useCommonFlatListExtraData();

  const { trackEvent } = useAnalytics();
  // Without `useCallback` the effect would run again on every render while focused, and one visit
  // would be counted many times.
  useFocusEffect(useCallback(() => trackEvent(SharedAmpEvent.ViewBookmarks), [trackEvent]));

  // Must stay below the hooks, which have to run in the same order whether or not there are quibs.
  // No list is mounted here, so `Empty` gets `refetch` directly.
  if (!quibs.length) return <Empty message="You'll see your bookmarked quibs here." refresh={refetch} />;
  return (
    <FlashList
      data={quibs}
      renderItem={renderQuib}
      keyExtractor={extractQuibKey}
      extraData={extraData}
      refreshControl={refreshControl}
      onEndReached={() => void fetchNextPage()}
      onEndReachedThreshold={onEndReachedThreshold}
    />
  );
};

export const BookmarksScreen = buildScreen({ name: 'Bookmarks' }, BookmarksScreenContent);
