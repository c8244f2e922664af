import { useFocusEffect, useIsFocused } from '@react-navigation/native';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FeedItemType, type MixedFeedItem } from '@/api/feedPages';
import { useTrackEvent } from '@/app/analytics/EventingProvider';
import { SharedAmpEvent, StatsigAction } from '@/app/analytics/events';
import { useVideoFeedViewablilityPairs } from '@/app/contexts/VideoFeedViewablility';
import { feedOnEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { useCommonFlatListExtraData } from '@/components/lists/useCommonFlatListExtraData';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { EmptyFeed } from './EmptyFeed';
import type { FeedProps } from './Feed';
import { FeedFlashList, type FeedListRef } from './FeedFlashList';
import { extractMixedFeedItemKey } from './feedKeys';
import { LoadFailureIndicator } from './LoadFailureIndicator';
import { QuibFeedItem } from './QuibFeedItem';
import { listenResetFeedShellState } from './shell/resetFeedShellState';
import { useSetMinimalShellMode } from './shell/Shell';
import { useScrollToTopWithOffset } from './shell/useScrollToTopWithOffset';
import { UserRecommendations } from './UserRecommendations';
import { useFeedWindow } from './useFeedWindow';
import { useNewQuibsToast } from './useNewQuibsToast';
import { useRecordQuibFeedItemOnView } from './useRecordQuibViews';
import { useShowDebugUserQuality } from './useShowDebugUserQuality';

export const spaceAboveState = 14;

/** Quibs are tall and take a while to draw: the next one has to be begun well before it comes into sight. */
const drawDistance = 600;

const styles = StyleSheet.create({ footer: { height: 64, justifyContent: 'center' } });

/** Told each time the screen comes to the front. */
const useTrackFeedViews = ({ feedKey, feedType }: Pick<FeedProps, 'feedKey' | 'feedType'>) => {
  const { trackEvent, trackStatsigEvent } = useTrackEvent();
  const track = useEffectEvent(() => {
    if (feedKey === 'home') {
      trackEvent(SharedAmpEvent.ViewFeedHome);
      trackStatsigEvent({ action: StatsigAction.ViewFeedHome });
      return;
    }
    const kind = feedType === 'curated' ? 'trending' : 'recent';
    trackEvent(SharedAmpEvent.ViewChannel, { channel: feedKey, 'feed type': kind });
    trackStatsigEvent({ action: StatsigAction.ViewChannelFeed, channel: feedKey });
  });
  useFocusEffect(useCallback(() => track(), []));
};

/** The list keeps the pairs it was first given; their handlers read whatever changes through references. */
const useViewabilityPairs = () => {
  const videos = useVideoFeedViewablilityPairs();
  const views = useRecordQuibFeedItemOnView({ isFocused: useIsFocused() });
  return useState([...videos, ...views])[0];
};

const useScrollToTop = () => {
  const list = useRef<FeedListRef>(null);
  const setMinimalShellMode = useSetMinimalShellMode();
  const scrollToTop = () => list.current?.scrollToOffset({ offset: 0, animated: true });
  useScrollToTopWithOffset(list, 0);

  const reset = useEffectEvent(() => {
    scrollToTop();
    setMinimalShellMode?.(false);
  });
  useEffect(() => listenResetFeedShellState(() => reset()), []);
  return { list, scrollToTop };
};

/**
 * Further down, the list keeps its place when something newer comes in above. At its top it would keep the newest out of
 * sight that way, and moves on to them instead.
 */
const useStayAtTop = (
  rows: readonly MixedFeedItem[],
  { list, scrollToTop }: ReturnType<typeof useScrollToTop>,
) => {
  const [top] = rows;
  const heldTop = useRef(top);
  const follow = useEffectEvent(() => {
    const place = heldTop.current ? rows.indexOf(heldTop.current) : -1;
    heldTop.current = top;
    const layout = place > 0 ? list.current?.getLayout(place) : undefined;
    if (layout && (list.current?.getAbsoluteLastScrollOffset() ?? 0) <= layout.y + 1) scrollToTop();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each new top
  useEffect(() => follow(), [top]);
};

type RowOptions = Pick<FeedProps, 'feedKey' | 'showQuibSourceLabels' | 'showChannelTag'>;

const useRenderRow = ({ feedKey, showQuibSourceLabels, showChannelTag }: RowOptions) => {
  const isHome = feedKey === 'home';
  const showAuthorQuality = useShowDebugUserQuality().getShowDebugUserQuality() && isHome;
  return ({ item: entry }: { item: MixedFeedItem }) => {
    if (entry.type === FeedItemType.UserRecommendations)
      return <UserRecommendations recommendations={entry.item} />;
    if (entry.type !== FeedItemType.Quib) return null;
    return (
      <QuibFeedItem
        feedItem={entry.item}
        mainQuibOmitReplyingTo={isHome ? false : showQuibSourceLabels}
        showChannelTag={isHome ? !entry.item.quib.parentHash : showChannelTag}
        showAuthorQuality={showAuthorQuality}
      />
    );
  };
};

const typeOfRow = ({ type }: MixedFeedItem) => type;

export const FeedBody = ({
  feedKey,
  feedType,
  banner,
  headerHeight = 0,
  onScroll,
  onPullToRefresh,
  filterPinnedItems,
  ...rowOptions
}: FeedProps) => {
  const { rows, isWaiting, isEmpty, hasFailed, hasNextPage, showMore, refresh, retry } = useFeedWindow({
    feedKey,
    feedType,
    isNewestFirst: filterPinnedItems,
  });
  useTrackFeedViews({ feedKey, feedType });
  const scrolling = useScrollToTop();
  useStayAtTop(rows, scrolling);
  const { markSeen } = useNewQuibsToast({
    feedKey,
    feedType,
    showNewest: async () => {
      await refresh();
      scrolling.scrollToTop();
    },
  });
  const { refreshControl } = usePullToRefreshInfinite({
    refetch: () => {
      onPullToRefresh?.();
      markSeen();
      return refresh();
    },
    offset: headerHeight,
  });
  const extraData = useCommonFlatListExtraData();
  const viewabilityPairs = useViewabilityPairs();
  const renderRow = useRenderRow({ feedKey, ...rowOptions });

  const belowHeader = { marginTop: headerHeight + spaceAboveState };
  if (!rows.length && hasFailed) return <LoadFailureIndicator retry={retry} style={belowHeader} />;
  if (!rows.length && isWaiting) {
    return (
      <View style={belowHeader}>
        <LoadingIndicator />
      </View>
    );
  }
  if (isEmpty) return <EmptyFeed isHome={feedKey === 'home'} refresh={refresh} />;

  const more = hasNextPage ? <LoadingIndicator /> : null;
  return (
    <FeedFlashList
      ref={scrolling.list}
      data={rows}
      renderItem={renderRow}
      keyExtractor={extractMixedFeedItemKey}
      getItemType={typeOfRow}
      extraData={extraData}
      onScroll={onScroll}
      onEndReached={showMore}
      onEndReachedThreshold={feedOnEndReachedThreshold}
      drawDistance={drawDistance}
      viewabilityConfigCallbackPairs={viewabilityPairs}
      refreshControl={refreshControl}
      ListHeaderComponent={banner}
      ListFooterComponent={
        hasFailed ? <LoadFailureIndicator retry={showMore} /> : <View style={styles.footer}>{more}</View>
      }
      contentContainerStyle={{ paddingTop: headerHeight, paddingBottom: headerHeight }}
      scrollIndicatorInsets={{ top: headerHeight }}
    />
  );
};
