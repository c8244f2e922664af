/*
 * Shows the notification groups of one tab as a paged list. Fetched groups are first reduced to
 * those that describeGroup can describe, and the rows, the paging and the empty state work on that
 * shorter list. The tab visit hook gets the refetch function and whether the user has scrolled
 * down; the refresh it returns serves both pull to refresh and scroll to top.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { buildNotificationsForTabKey, useNotificationsForTab } from '@/api/notifications/notificationsForTab';
import type { NotificationGroupRecord } from '@/api/records/NotificationGroupRecord';
import { NewVersionAvailableFeedIndicator } from '@/components/feed/NewVersionAvailableFeedIndicator';
import { FlashList } from '@/components/lists/FlashList';
import { usePagedListProps } from '@/components/lists/PagedList';
import { usePullToRefreshInfiniteFirstPageOnly } from '@/components/lists/usePullToRefreshInfiniteFirstPageOnly';
import { useWindow } from '@/components/lists/useWindow';
import { Empty } from '@/components/states/Empty';
import { useScrollsToTop } from '@/routing/scrollToTop';
import { describeGroup } from '../groups/describeGroup';
import { NotificationGroup } from './NotificationGroup';
import { type TabProps, useTabVisit } from './useTabVisit';

const scrolledDownOffset = 225;

const idOf = ({ id }: NotificationGroupRecord) => id;
/**
 * FlashList reuses a cell for items of the same type, so a follow doesn't have to be rebuilt from
 * the cell of a reply.
 */
const typeOf = ({ type }: NotificationGroupRecord) => type;

/** A new group belongs on screen, not above it. */
const keepOffset = { disabled: true };

export const NotificationsList = (props: TabProps) => {
  const { tab } = props;
  const { zun } = useCurrentUser_UNSAFE();
  const query = useNotificationsForTab({ tab, setLastCheckedTimestamp: true });
  const { flatData = [], refetch, fetchNextPage, hasNextPage, isFetchNextPageError, isFetching } = query;
  // Filtering here keeps groups without a description from counting as rows. If a page of 20 has
  // none that can be described, the length is 0 and the next page is requested below.
  const groups = flatData.filter(group => describeGroup(group, zun));

  // An empty list never reports its end.
  const needsRows = groups.length === 0 && hasNextPage && !isFetching && !isFetchNextPageError;
  // Goes on page by page: needsRows turns false while a fetch runs and true again if its page adds
  // nothing to show. It stops at the first visible group, at the last page, or at a failed page,
  // which would otherwise be requested again and again.
  useEffect(() => {
    if (needsRows) void fetchNextPage();
  }, [needsRows, fetchNextPage]);

  // A boolean rather than the offset, so React can skip the re-render for scroll events that don't
  // cross the limit.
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

  const listProps = usePagedListProps({
    ...useWindow(groups, query),
    name: `Notifications${tab}`,
    renderItem: ({ item }) => <NotificationGroup group={item} viewerZun={zun} />,
    keyExtractor: idOf,
    getItemType: typeOf,
    emptyMessage: '',
  });
  // Appears only when no page is left. Until then an empty list stays blank, since a later page
  // may still bring a group.
  const empty = (
    <View style={styles.empty}>
      <Empty icon="bell" message="No notifications yet." justify="start" refresh={refetch} />
    </View>
  );

  // The spread comes first so that the props after it win over those from usePagedListProps.
  return (
    <FlashList
      {...listProps}
      ref={list}
      onScroll={({ nativeEvent }) => setIsScrolledDown(nativeEvent.contentOffset.y >= scrolledDownOffset)}
      maintainVisibleContentPosition={keepOffset}
      refreshControl={refreshControl}
      ListHeaderComponent={NewVersionAvailableFeedIndicator}
      ListEmptyComponent={hasNextPage ? null : empty}
    />
  );
};

const styles = StyleSheet.create({ empty: { paddingTop: '45%' } });
