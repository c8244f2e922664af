/*
 * Shows a thread as a list opened at its focused quib, with a reply bar below it. The caller owns
 * the main query; `useUserThreadWithHiddenReplies` merges it with the hidden replies into one
 * model, and `useFocusedQuibAtTop` then decides which of the model's rows the list gets. Paging,
 * refreshing and retrying go through the model, apart from a failed refetch, which is retried on
 * the main query itself.
 */
import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isMissing } from '@/api/client/apiErrors';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { FlashList } from '@/components/lists/FlashList';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { useCommonFlatListExtraData } from '@/components/lists/useCommonFlatListExtraData';
import { useEndReached } from '@/components/lists/useEndReached';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { useReportErrorOnDuplicateKeys } from '@/components/lists/useReportErrorOnDuplicateKeys';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import { useViewTimers } from '@/components/lists/useViewTimers';
import { DeletedQuib } from '@/components/quibs/DeletedQuib';
import { Quib } from '@/components/quibs/Quib';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { useVideoFeedViewablilityPairs } from '@/state/VideoFeedViewablility';
import { HiddenRepliesHeader } from './HiddenRepliesHeader';
import { QuibScreenQuickReply } from './QuibScreenQuickReply';
import { extractThreadListItemKey, type ThreadListItem, type ThreadPages } from './threadList';
import { useFocusedQuibAtTop } from './useFocusedQuibAtTop';
import { useRecordThreadItemOnView } from './useRecordThreadItemOnView';
import { useThreadHeader } from './useThreadHeader';
import { useUserThreadWithHiddenReplies } from './useUserThreadWithHiddenReplies';

const styles = StyleSheet.create({ fill: { flex: 1 }, footer: { height: 64, justifyContent: 'center' } });

/**
 * Combines the viewability pairs for videos with those that record views. `useIsFocused` is about
 * the screen having navigation focus, not about the focused quib.
 */
const useViewabilityPairs = (items: readonly ThreadListItem[]) => {
  const videos = useVideoFeedViewablilityPairs();
  const views = useRecordThreadItemOnView({ isFocused: useIsFocused() });
  return useViewTimers([...videos, ...views], items, extractThreadListItemKey);
};

/**
 * The part of the main thread's query that this screen reads.
 */
type ThreadQuery = {
  data: ThreadPages | undefined;
  error: Error | null;
  isRefetchError: boolean;
  hasNextPage: boolean;
  fetchNextPage: () => Promise<unknown>;
  refetch: () => Promise<unknown>;
};

export const QuibScreenWithQuib = ({
  focusedQuibFullHashOrPrefix,
  cachedFocusedQuib,
  thread,
}: {
  focusedQuibFullHashOrPrefix: string;
  cachedFocusedQuib: QuibRecord | undefined;
  thread: ThreadQuery;
}) => {
  // The main query's pages and callbacks are handed over whole, so that the model's
  // `fetchNextPage` can move on to the hidden replies after the last main page.
  const model = useUserThreadWithHiddenReplies({
    focusedQuibHashPrefix: focusedQuibFullHashOrPrefix,
    cachedFocusedQuib,
    mainData: thread.data,
    mainHasNextPage: thread.hasNextPage,
    mainFetchNextPage: thread.fetchNextPage,
    mainRefetch: thread.refetch,
  });
  const { focusedQuib, threadItems, fetchNextPage, channelDisallowed, showHiddenReplies } = model;
  useThreadHeader(model.channel);
  const { refreshControl } = usePullToRefreshInfinite({ refetch: model.refetch });
  const extraData = useCommonFlatListExtraData();
  // `listProps.data` can be shorter than `threadItems`, since the ancestors are left out until the
  // first layout. Whatever concerns rows on screen has to use `listProps.data`.
  const { spaceBelow, ...listProps } = useFocusedQuibAtTop(threadItems);
  const viewabilityPairs = useViewabilityPairs(listProps.data);

  // An error of the main thread takes precedence over one of the hidden replies.
  const error = thread.error ?? model.hiddenRepliesError;
  const [retriedError, setRetriedError] = useState<Error | null>(null);
  // Errors are compared by identity. After a retry the old error may still be set, but it no
  // longer counts as a failure, so the footer can show loading. If the retry fails with a new
  // error object, the failure appears again.
  const hasFailed = !!error && error !== retriedError;
  // Remembers the current error before asking again, which takes the failure indicator away at
  // once.
  const retry = () => {
    setRetriedError(error);
    // A failed refetch has to be repeated as a refetch; fetching the next page would leave the
    // loaded pages stale.
    return thread.isRefetchError ? thread.refetch() : fetchNextPage();
  };

  const renderItem = ({ item }: { item: ThreadListItem }) => {
    if (item.type === 'hiddenRepliesHeader') {
      return (
        <HiddenRepliesHeader
          hiddenRepliesVisible={item.hiddenRepliesVisible}
          showHiddenReplies={showHiddenReplies}
        />
      );
    }
    // `isFocused` is taken out because `Quib` receives it under another name; the other display
    // options are passed on as they are.
    const { isFocused, ...wrappedQuib } = item.wrappedQuib;
    return (
      <Quib
        {...wrappedQuib}
        isFocusedQuib={isFocused}
        truncateQuibText={false}
        showChannelTags={false}
        channelDisallowed={channelDisallowed}
        showMemberBadge
      />
    );
  };

  const rowProps = useRowBoundaries({ renderItem, keyExtractor: extractThreadListItemKey });
  // Checks the full thread rather than the cut list, so duplicates among the ancestors are
  // reported as well.
  useReportErrorOnDuplicateKeys('QuibsScreen', threadItems, rowProps.keyExtractor);
  // After a failure, reaching the end does not request another page; the user has to press retry
  // first.
  const { isPaused, endProps } = useEndReached(listProps.data, () => hasFailed || fetchNextPage());

  // This return must stay below the hooks, which React needs to run in the same order on each
  // render.
  if (isMissing(thread.error)) return <DeletedQuib />;
  return (
    <View style={styles.fill}>
      <FlashList
        {...listProps}
        {...rowProps}
        {...endProps}
        extraData={extraData}
        refreshControl={refreshControl}
        onEndReachedThreshold={onEndReachedThreshold}
        viewabilityConfigCallbackPairs={viewabilityPairs}
        ListFooterComponent={
          <View style={{ minHeight: spaceBelow }}>
            {hasFailed ? (
              <LoadFailureIndicator retry={retry} />
            ) : (
              <View style={styles.footer}>
                {(model.isFetching || (model.hasNextPage && !isPaused)) && <LoadingIndicator />}
              </View>
            )}
          </View>
        }
      />
      {focusedQuib && (
        <RowBoundary rowKey={focusedQuib.hash}>
          <QuibScreenQuickReply quib={focusedQuib} />
        </RowBoundary>
      )}
    </View>
  );
};
