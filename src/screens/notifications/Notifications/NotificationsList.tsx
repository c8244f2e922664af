import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { buildNotificationsForTabKey, useNotificationsForTab } from '@/api/notifications/notificationsForTab';
import type { NotificationGroupRecord } from '@/api/records/NotificationGroupRecord';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { NewVersionAvailableFeedIndicator } from '@/components/feed/NewVersionAvailableFeedIndicator';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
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

/** Reveals the loaded groups a few at a time, and asks for the next page when they run out. */
const useWindow = (groups: NotificationGroupRecord[], fetchNextPage: () => unknown) => {
  const [size, setSize] = useState(windowStep);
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
  const { rows, endProps } = useWindow(groups, fetchNextPage);

  // An empty list never reports its end.
  const needsRows = rows.length === 0 && hasNextPage && !isFetching && !isFetchNextPageError;
  useEffect(() => {
    if (needsRows) void fetchNextPage();
  }, [needsRows, fetchNextPage]);

  const [isScrolledDown, setIsScrolledDown] = useState(false);
  const refresh = useTabVisit({ ...props, refetch, isScrolledDown });
  const { refreshControl } = usePullToRefreshInfiniteFirstPageOnly(
    buildNotificationsForTabKey({ tab }),
    refresh,
  );

  const list = useRef<FlashListRef<NotificationGroupRecord>>(null);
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
      <Empty message="No notifications yet." justify="start" refresh={refetch} />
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
