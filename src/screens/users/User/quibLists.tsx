/*
 * Builds the three quib tabs of a user's screen: own quibs, quibs with replies, and liked quibs.
 * Each tab runs its own query by zun and hands the result, with the matching query key, to one
 * shared list component. That component adds pull-to-refresh, video viewability and view
 * recording, then renders a collapsible paged list. The isFocused flag travels from the tab down
 * to the view recorder.
 */
import type { QueryKey } from '@tanstack/react-query';
import type { ReactElement } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { QuibRecord } from '@/api/records/QuibRecord';
import {
  buildUserLikedQuibsKey,
  buildUserQuibsAndRepliesKey,
  buildUserQuibsKey,
  useUserLikedQuibs,
  useUserQuibs,
  useUserQuibsAndReplies,
} from '@/api/users/userQuibs';
import {
  useQuibViewabilityConfigs,
  useRecordQuibsOnViewWhenFocused,
} from '@/components/feed/useRecordQuibViews';
import { usePullToRefreshInfiniteFirstPageOnly } from '@/components/lists/usePullToRefreshInfiniteFirstPageOnly';
import { useViewTimers } from '@/components/lists/useViewTimers';
import { useWindow } from '@/components/lists/useWindow';
import { extractQuibKey } from '@/components/quibs/layout';
import { Quib } from '@/components/quibs/Quib';
import { CollapsibleTabsPagedList } from '@/components/tabs/collapsibleLists';
import { sizes } from '@/components/theme/sizes';
import { useVideoFeedViewablilityPairs } from '@/state/VideoFeedViewablility';
import { uniqueBy } from '@/utilities/uniqueBy';

type TabProps = { zun: number; isFocused: boolean };

/**
 * Viewability changes cover rows that scroll out as well as rows that scroll in, so the filter
 * keeps those now viewable and passes on their hashes.
 */
const useRecordQuibOnView = ({ isFocused }: { isFocused: boolean }) => {
  const recordQuibs = useRecordQuibsOnViewWhenFocused({ isFocused });
  return useQuibViewabilityConfigs<QuibRecord>(({ changed }) =>
    recordQuibs(changed.filter(({ isViewable }) => isViewable).map(({ item }) => item.hash)),
  );
};

const renderQuib = ({ item }: { item: QuibRecord }) => <Quib quib={item} shouldFadeInImages={false} />;

const TopMargin = () => <View style={styles.topMargin} />;

type QuibListProps = {
  name: string;
  queryKey: QueryKey;
  query: { refetch: () => Promise<unknown>; fetchNextPage: () => unknown; isFetchingNextPage: boolean };
  items: readonly QuibRecord[] | undefined;
  isFocused: boolean;
  emptyMessage: string;
  ListHeaderComponent?: () => ReactElement;
  ListFooterComponentStyle?: StyleProp<ViewStyle>;
};

/**
 * Items default to an empty list while the query has no data. The query stays inside listProps,
 * because both the refresh control here and the paged list below need it, whereas queryKey and
 * isFocused stop here.
 */
const QuibList = ({ queryKey, items = [], isFocused, ...listProps }: QuibListProps) => {
  const { refreshControl } = usePullToRefreshInfiniteFirstPageOnly(queryKey, listProps.query.refetch);
  const videos = useVideoFeedViewablilityPairs();
  const views = useRecordQuibOnView({ isFocused });
  // The list leaves out repeated rows, and reports the positions of the others.
  const rows = uniqueBy(items, extractQuibKey);
  // Timers look rows up by reported position, so they need the deduplicated array. With keys a, b,
  // a, c the list reports c at 2, which is where rows holds it, while items has it at 3.
  const viewabilityPairs = useViewTimers([...videos, ...views], rows, extractQuibKey);
  return (
    <CollapsibleTabsPagedList
      {...listProps}
      emptyIcon="comment"
      items={items}
      renderItem={renderQuib}
      keyExtractor={extractQuibKey}
      refreshControl={refreshControl}
      viewabilityConfigCallbackPairs={viewabilityPairs}
    />
  );
};

const noQuibs = "This user hasn't created any quibs yet.";

/** The first tab mounts while the screen slides in, so it takes its rows a few at a time. */
export const UserQuibs = ({ zun, isFocused }: TabProps) => {
  const query = useUserQuibs({ zun });
  // The spread below must supply both items and query, since this tab passes neither by itself;
  // the other two tabs hand over their query and flatData directly.
  const shown = useWindow(query.flatData ?? [], query);
  return (
    <QuibList
      {...shown}
      name="UserQuibs"
      queryKey={buildUserQuibsKey({ zun })}
      isFocused={isFocused}
      emptyMessage={noQuibs}
      ListHeaderComponent={TopMargin}
      ListFooterComponentStyle={query.hasNextPage && styles.moreToCome}
    />
  );
};

export const UserQuibsAndReplies = ({ zun, isFocused }: TabProps) => {
  const query = useUserQuibsAndReplies({ zun });
  return (
    <QuibList
      name="UserQuibsAndReplies"
      queryKey={buildUserQuibsAndRepliesKey({ zun })}
      query={query}
      items={query.flatData}
      isFocused={isFocused}
      emptyMessage={noQuibs}
      ListHeaderComponent={TopMargin}
    />
  );
};

export const UserLikedQuibs = ({ zun, isFocused }: TabProps) => {
  const query = useUserLikedQuibs({ zun });
  return (
    <QuibList
      name="UserLikedQuibs"
      queryKey={buildUserLikedQuibsKey({ zun })}
      query={query}
      items={query.flatData}
      isFocused={isFocused}
      emptyMessage="This user hasn't liked any quibs yet."
    />
  );
};

/**
 * The minimum height of moreToCome applies only while a next page exists, so the footer keeps its
 * room until the last page is in.
 */
const styles = StyleSheet.create({
  topMargin: { height: sizes.s1 },
  moreToCome: { minHeight: 144, marginTop: sizes.s8 },
});
