import type { FlashListRef } from '@shopify/flash-list';
import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { buildNotificationsForTabKey, useNotificationsForTab } from '@/api/notifications/notificationsForTab';
import type { NotificationGroupRecord } from '@/api/records/NotificationGroupRecord';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { NewVersionAvailableFeedIndicator } from '@/components/feed/NewVersionAvailableFeedIndicator';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { FlashList } from '@/components/lists/FlashList';
import { useCommonFlatListExtraData } from '@/components/lists/useCommonFlatListExtraData';
import { useEndReached } from '@/components/lists/useEndReached';
import { usePullToRefreshInfiniteFirstPageOnly } from '@/components/lists/usePullToRefreshInfiniteFirstPageOnly';
import { useReportErrorOnDuplicateKeys } from '@/components/lists/useReportErrorOnDuplicateKeys';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { useScrollsToTop } from '@/routing/scrollToTop';
import { uniqueBy } from '@/utilities/uniqueBy';
import { describeGroup } from '../groups/describeGroup';
import { NotificationGroup } from './NotificationGroup';
import { type TabProps, useTabVisit } from './useTabVisit';

const windowStep = 5;
const scrolledDownOffset = 225;

const idOf = ({ id }: NotificationGroupRecord) => id;
const typeOf = ({ type }: NotificationGroupRecord) => type;

/** A new group belongs on screen, not above it. */
const keepOffset = { disabled: true };

const useShownGroups = (groups: NotificationGroupRecord[] | undefined, viewerZun: number) => {
  'use memo';
  return uniqueBy(groups ?? [], idOf).filter(group => describeGroup(group, viewerZun));
};

type List = RefObject<FlashListRef<NotificationGroupRecord> | null>;

/**
 * Reveals the loaded groups a few at a time, and asks for the next page when they run out.
 *
 * The list's spare cells stay at their indexes, so a new head would give them all other groups, and take a cell from
 * a row that is still needed. So the list is told beforehand to recycle nothing, and the window drops the far rows.
 */
const useWindow = (list: List, latest: NotificationGroupRecord[], fetchNextPage: () => unknown) => {
  const [size, setSize] = useState(windowStep);
  const [groups, setGroups] = useState(latest);
  if (latest !== groups && latest[0]?.id === groups[0]?.id) setGroups(latest);
  useLayoutEffect(() => {
    if (latest === groups) return;
    if (list.current && groups.length && list.current.getAbsoluteLastScrollOffset() < scrolledDownOffset) {
      const { endIndex } = list.current.computeVisibleIndices();
      list.current.prepareForLayoutAnimationRender();
      setSize(current => Math.min(current + 1, Math.max(endIndex, 0) + 2 * windowStep));
    }
    setGroups(latest);
  }, [list, latest, groups]);

  const rows = groups.slice(0, size);
  const { endProps } = useEndReached(rows, () => {
    setSize(rows.length + windowStep);
    if (rows.length + windowStep >= groups.length) fetchNextPage();
  });
  return { rows, endProps };
};

export const NotificationsList = (props: TabProps) => {
  const { tab } = props;
  const { zun } = useCurrentUser_UNSAFE();
  const query = useNotificationsForTab({ tab, setLastCheckedTimestamp: true });
  const { flatData, refetch, fetchNextPage, hasNextPage, isFetchNextPageError, isFetching } = query;
  useReportErrorOnDuplicateKeys(`Notifications${tab}`, flatData, idOf);
  const groups = useShownGroups(flatData, zun);
  const list = useRef<FlashListRef<NotificationGroupRecord>>(null);
  const { rows, endProps } = useWindow(list, groups, fetchNextPage);

  // An empty list never reports its end.
  const needsRows = groups.length === 0 && hasNextPage && !isFetching && !isFetchNextPageError;
  useEffect(() => {
    if (needsRows) void fetchNextPage();
  }, [needsRows, fetchNextPage]);

  const [isScrolledDown, setIsScrolledDown] = useState(false);
  const refresh = useTabVisit({ ...props, refetch, isScrolledDown });
  const { refreshControl } = usePullToRefreshInfiniteFirstPageOnly(
    buildNotificationsForTabKey({ tab }),
    refresh,
  );

  useScrollsToTop(list, () => {
    list.current?.scrollToOffset({ offset: 0, animated: true });
    void refresh();
  });

  const rowProps = useRowBoundaries<NotificationGroupRecord>({
    renderItem: ({ item }) => <NotificationGroup group={item} viewerZun={zun} />,
    keyExtractor: idOf,
    getItemType: typeOf,
  });

  const footer =
    isFetchNextPageError && !isFetching ? (
      <LoadFailureIndicator retry={fetchNextPage} />
    ) : (
      <View style={styles.end}>{hasNextPage && <LoadingIndicator />}</View>
    );
  const empty = (
    <View style={styles.empty}>
      <Empty icon="bell" message="No notifications yet." justify="start" refresh={refetch} />
    </View>
  );

  return (
    <FlashList
      ref={list}
      data={rows}
      {...rowProps}
      {...endProps}
      extraData={useCommonFlatListExtraData()}
      onEndReachedThreshold={onEndReachedThreshold}
      onScroll={({ nativeEvent }) => setIsScrolledDown(nativeEvent.contentOffset.y >= scrolledDownOffset)}
      maintainVisibleContentPosition={keepOffset}
      refreshControl={refreshControl}
      ListHeaderComponent={NewVersionAvailableFeedIndicator}
      ListEmptyComponent={hasNextPage ? null : empty}
      ListFooterComponent={footer}
    />
  );
};

const styles = StyleSheet.create({
  end: { height: 64, justifyContent: 'center' },
  empty: { paddingTop: '45%' },
});
