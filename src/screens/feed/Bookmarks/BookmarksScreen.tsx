import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { buildBookmarkedQuibsKey, useBookmarkedQuibsWithRefreshOnMount } from '@/api/quibs/quibLists';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { PagedList } from '@/components/lists/PagedList';
import { usePullToRefreshInfiniteFirstPageOnly } from '@/components/lists/usePullToRefreshInfiniteFirstPageOnly';
import { extractQuibKey } from '@/components/quibs/layout';
import { Quib } from '@/components/quibs/Quib';
import { buildScreen } from '@/components/screen/buildScreen';
import { useOnFocus } from '@/routing/useOnFocus';

const usePullToRefreshBookmarkedQuibs = ({ refetch }: { refetch: () => Promise<unknown> }) =>
  usePullToRefreshInfiniteFirstPageOnly(buildBookmarkedQuibsKey(), refetch);

const renderQuib = ({ item }: { item: QuibRecord }) => <Quib quib={item} shouldFadeInImages />;

const BookmarksScreenContent = () => {
  const bookmarks = useBookmarkedQuibsWithRefreshOnMount();
  const { refreshControl } = usePullToRefreshBookmarkedQuibs(bookmarks);
  const { trackEvent } = useAnalytics();
  useOnFocus(() => trackEvent(SharedAmpEvent.ViewBookmarks));
  return (
    <PagedList
      name="BookmarksScreen"
      items={bookmarks.flatData ?? []}
      renderItem={renderQuib}
      keyExtractor={extractQuibKey}
      emptyIcon="bookmark"
      emptyMessage="You'll see your bookmarked quibs here."
      refreshControl={refreshControl}
      query={bookmarks}
    />
  );
};

export const BookmarksScreen = buildScreen({ name: 'Bookmarks' }, BookmarksScreenContent);
