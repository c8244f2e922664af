/*
 * Shows the pinned feeds side by side and decides which of them are mounted, which may load, and
 * what the shell and drawer do meanwhile. `Pagers` turns the highlighted channels into an ordered
 * page list and provides the scroll context that `PagersReady` uses. Two indexes drive the rest:
 * `nextPage` changes as soon as a target is known, `currentPage` when the pager selects the page.
 * The first starts loading, tracking and the unseen reset early; the second sets the reported
 * feed, the drawer swipe and the header.
 */
import { useIsFocused } from '@react-navigation/native';
import { type ComponentRef, type ReactElement, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAnimatedScrollHandler } from 'react-native-reanimated';
import { EventingProvider } from '@/analytics/EventingProvider';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useHighlightedChannels } from '@/api/channels/channelLists';
import { Feed } from '@/components/feed/Feed';
import { useHomeScreenSelectedFeed } from '@/components/feed/shell/HomeScreenSelectedFeed';
import { MainScrollProvider, useScrollHandlers } from '@/components/feed/shell/MainScrollProvider';
import { useSetMinimalShellMode } from '@/components/feed/shell/Shell';
import { useHeaderOffset } from '@/components/feed/shell/useHeaderOffset';
import { useScrollPhases } from '@/platform/useScrollPhases';
import { useOnFocus } from '@/routing/useOnFocus';
import { useDrawer } from '@/state/Drawer';
import { useUnseenFeeds } from '@/state/Unseen';
import { HomeHeader } from './HomeHeader';
import { generateDrawerFeedSections, type PinnedFeedInfo, pageOfChannel } from './homePages';
import { Pager, type PagerHandle, type SelectReason } from './Pager';
import { useHomeTabPress } from './useHomeTabPress';

const styles = StyleSheet.create({ fill: { flex: 1 } });

/** A swipe opens the drawer only on the first page; on the others it changes the page. */
const useDrawerSwipe = (page: number) => {
  const isFocused = useIsFocused();
  const { swipeEnabled, setSwipeEnabled } = useDrawer();
  const isWanted = page === 0;
  const set = useEffectEvent(setSwipeEnabled);
  useEffect(() => {
    // The drawer setting is shared, so an unfocused home screen must leave it alone. Because
    // `swipeEnabled` is a dependency, a value changed elsewhere is put right when this screen has
    // focus again. The comparison avoids needless writes.
    if (isFocused && swipeEnabled !== isWanted) set(isWanted);
  }, [isFocused, swipeEnabled, isWanted]);
};

/** Forwards the lists' scroll events to the shell on the UI thread. */
const useShellScrollHandler = () => {
  const { onBeginDrag, onEndDrag, onScroll, onMomentumEnd } = useScrollHandlers();
  return useAnimatedScrollHandler({
    onBeginDrag: event => onBeginDrag?.(event),
    onEndDrag: event => onEndDrag?.(event),
    onScroll: event => onScroll?.(event),
    onMomentumEnd: event => onMomentumEnd?.(event),
  });
};

const useSelectedFeed = (pages: readonly PinnedFeedInfo[], defaultFeed: string | undefined) => {
  // A missing or unknown default gives -1, which becomes page 0. For the pages home, following and
  // cats, the default `cats` gives 2. The initializer runs once per mount, so a later change of
  // the default doesn't move the user.
  const [index, setIndex] = useState(() =>
    Math.max(
      0,
      pages.findIndex(({ key }) => key === defaultFeed),
    ),
  );
  // The list may have become shorter.
  const current = Math.min(index, pages.length - 1);
  // An empty list makes `current` -1, which finds no page and falls back to `home`. An index of 3
  // in a list cut to two pages gives the page at 1.
  const feedKey = pages[current]?.key ?? 'home';
  const { setFeedKey } = useHomeScreenSelectedFeed();
  // Keyed on the feed and not the index, so a reordered list that puts another feed at the same
  // index is reported too.
  const reportFeed = useEffectEvent(() => setFeedKey?.({ feedKey }));
  // biome-ignore lint/correctness/useExhaustiveDependencies: notify whenever the feed changes
  useEffect(() => reportFeed(), [feedKey]);
  return [current, setIndex] as const;
};

type PagersReadyProps = {
  /**
   * Also gates the banner: without a default feed, no page receives it.
   */
  defaultFeed?: string;
  pinnedFeedInfos: readonly PinnedFeedInfo[];
  scrollableBanner?: ReactElement;
};

const PagersReady = ({ defaultFeed, pinnedFeedInfos: pages, scrollableBanner }: PagersReadyProps) => {
  const [currentPage, setCurrentPage] = useSelectedFeed(pages, defaultFeed);
  // The target page starts loading its feed during the transition.
  const [nextPage, setNextPage] = useState(currentPage);
  const [isMoving, setIsMoving] = useState(false);
  const pager = useRef<PagerHandle>(null);
  const container = useRef<ComponentRef<typeof View>>(null);
  const setMinimalShellMode = useSetMinimalShellMode();
  const headerOffset = useHeaderOffset();
  const onScroll = useShellScrollHandler();
  const { resetFeedUnseenStatus } = useUnseenFeeds();
  const { trackEvent } = useAnalytics();
  useScrollPhases(container, useScrollHandlers());
  useDrawerSwipe(currentPage);
  // Goes through the pager's handle instead of `setCurrentPage`, so the pages move and the tab
  // bar, tracking and unseen reset follow as for a pressed tab.
  useHomeTabPress(() => pager.current?.setPage(0, 'tab-click'));

  // Reveal the header on every page change.
  useOnFocus(() => setMinimalShellMode?.(false), currentPage);

  const onPageSelecting = (index: number, reason: SelectReason) => {
    const feed = pages[index]?.key;
    // An index outside the list has no feed to load, track or reset.
    if (!feed) return;
    setNextPage(index);
    trackEvent(MobileAmpEvent.DisplayHomeFeedPager, { index, reason, feed });
    resetFeedUnseenStatus(feed);
  };

  // Say the default feed is page 0 and a swipe goes from 2 to 3. Once the target is known, 0, 2
  // and 3 are enabled, and 4 is mounted as well because it lies next to the target. When the pager
  // is idle on 3, just 0 and 3 stay mounted. Before the target is known, `nextPage` is still 2, so
  // both its neighbors, 1 and 3, are mounted.
  const isEnabled = (index: number) =>
    index === currentPage || index === nextPage || pages[index]?.key === defaultFeed;
  // The other pages hold only a spinner, which is mounted while a swipe can reveal it.
  const isMounted = (index: number) => isEnabled(index) || (isMoving && Math.abs(index - nextPage) <= 1);

  // The pager's key is made of the feed keys in order. Adding, removing or reordering feeds
  // therefore remounts it at `currentPage`, since it reads `initialPage` only on mount.
  return (
    <View ref={container} style={styles.fill}>
      <Pager
        key={pages.map(({ key }) => key).join()}
        ref={pager}
        initialPage={currentPage}
        renderTabBar={tabs => <HomeHeader {...tabs} feeds={pages} />}
        onPageSelected={setCurrentPage}
        onPageSelecting={onPageSelecting}
        onPageScrollStateChanged={state => {
          setIsMoving(state !== 'idle');
          // Brings the header, and with it the tabs, back at the start of a drag instead of
          // waiting for the page to change.
          if (state === 'dragging') setMinimalShellMode?.(false);
        }}
      >
        {pages.map(({ key }, index) => (
          <View key={key} style={styles.fill} aria-hidden={index !== currentPage}>
            {isMounted(index) && (
              <EventingProvider on={key === 'home' ? 'home' : 'home-tab'}>
                <Feed
                  feedKey={key}
                  feedType="default"
                  enabled={isEnabled(index)}
                  banner={defaultFeed ? scrollableBanner : undefined}
                  filterPinnedItems={key !== 'home'}
                  onScroll={onScroll}
                  headerHeight={headerOffset}
                />
              </EventingProvider>
            )}
          </View>
        ))}
      </Pager>
    </View>
  );
};

/** The feeds of the home screen, side by side. */
export const Pagers = ({ scrollableBanner }: { scrollableBanner?: ReactElement }) => {
  const { channels, viewerContext } = useHighlightedChannels().data;
  const defaultFeed = viewerContext?.defaultFeed;
  // Channels come after the fixed pages, and a channel whose key is already in the list is
  // dropped. Page keys are thus unique, as the React keys of the pages and tabs require.
  const { sections } = generateDrawerFeedSections({ defaultFeed, feeds: channels.map(pageOfChannel) });
  return (
    <MainScrollProvider>
      <PagersReady defaultFeed={defaultFeed} pinnedFeedInfos={sections} scrollableBanner={scrollableBanner} />
    </MainScrollProvider>
  );
};
