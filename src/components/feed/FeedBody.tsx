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
  const { list, scrollToTop } = useScrollToTop();
  const { markSeen } = useNewQuibsToast({
    feedKey,
    feedType,
    showNewest: async () => {
      await refresh();
      scrollToTop();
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
      ref={list}
      data={rows}
      renderItem={renderRow}
      keyExtractor={extractMixedFeedItemKey}
      getItemType={typeOfRow}
      extraData={extraData}
      onScroll={onScroll}
      onEndReached={showMore}
      onEndReachedThreshold={feedOnEndReachedThreshold}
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
