/*
 * Lists the user's drafts, refreshed when the screen mounts. The query's state decides between a
 * failure notice, a loading indicator, an empty state and the paged list. The list sits in its own
 * toast host, which is where the rows' deletion errors can appear.
 */
import { draftKeyExtractor, useDraftQuibstormsWithRefreshOnMount } from '@/api/composer/drafts';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { feedOnEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { PagedList } from '@/components/lists/PagedList';
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { ToastHost } from '@/components/toasts/ToastHost';
import { Draft } from './Draft';

const emptyMessage = 'No drafts yet';

const Drafts = () => {
  const query = useDraftQuibstormsWithRefreshOnMount();
  const drafts = query.flatData;
  // The order of these checks matters. An error is tested first, since a failed first load has no
  // drafts either and would otherwise look like endless loading. Drafts that are already loaded
  // stay on screen when a later refresh fails.
  if (!drafts?.length && query.isError) return <LoadFailureIndicator retry={query.refetch} />;
  if (!drafts) return <FullScreenLoadingIndicator debugName="DraftQuibsScreen" />;
  if (!drafts.length)
    return (
      <Empty icon="pencil" message={emptyMessage} subMessage="You can stash quibs here to post later." />
    );
  return (
    <PagedList
      name="DraftQuibsScreen"
      items={drafts}
      keyExtractor={draftKeyExtractor}
      renderItem={({ item, index }) => <Draft draft={item} isLast={index === drafts.length - 1} />}
      emptyMessage={emptyMessage}
      onEndReachedThreshold={feedOnEndReachedThreshold}
      query={query}
    />
  );
};

/** A modal covers the root's toasts on iOS. */
const DraftQuibsScreenContent = () => (
  <ToastHost>
    <Drafts />
  </ToastHost>
);

export const DraftQuibsScreen = buildScreen(
  { name: 'DraftQuibs', insetBottom: true },
  DraftQuibsScreenContent,
);
