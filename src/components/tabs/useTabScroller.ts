import { cloneElement, type ReactElement } from 'react';
import type { RefreshControlProps } from 'react-native';
import type Animated from 'react-native-reanimated';
import {
  cancelAnimation,
  ReduceMotion,
  scrollTo,
  useAnimatedReaction,
  useAnimatedRef,
  useAnimatedScrollHandler,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useScrollsToTop } from '@/routing/scrollToTop';
import { getAlignedOffset, getSnapOffset, useCollapsibleTab } from './collapsing';

/** How long scrolling must pause before the header snaps. Browsers and header flings send no end event. */
const snapDelay = 150;

/** Ties a tab's scroll view to the header: the active one moves the header, and the others follow it. */
export const useTabScroller = (refreshControl?: ReactElement<RefreshControlProps>) => {
  const { motion, height, headerHeight, barHeight, isActive, snapThreshold } = useCollapsibleTab();
  const { scrollY, requestedY, pulls, isHeld } = motion;
  const scroller = useAnimatedRef<Animated.ScrollView>();
  const offset = useSharedValue(0);
  const contentHeight = useSharedValue(0);
  // A new scroll view starts at 0, and must not pull the header open before it has lined up with it.
  const isAligned = useSharedValue(false);
  const snapTimer = useSharedValue(0);
  const refresh = refreshControl?.props.onRefresh;

  const onScroll = useAnimatedScrollHandler({
    onScroll: event => offset.set(event.contentOffset.y),
    onBeginDrag: () => {
      cancelAnimation(requestedY);
      isHeld.set(true);
    },
    onEndDrag: () => isHeld.set(false),
  });

  useAnimatedReaction(
    () => ({ own: offset.get(), shared: scrollY.get(), isLaidOut: contentHeight.get() > 0 }),
    ({ own, shared, isLaidOut }) => {
      if (!isLaidOut) return;
      if (isActive && isAligned.get()) {
        scrollY.set(own);
        return;
      }
      const aligned = getAlignedOffset(own, shared, headerHeight);
      if (Math.abs(aligned - own) >= 1) scrollTo(scroller, 0, aligned, false);
      else isAligned.set(true);
    },
  );

  useAnimatedReaction(
    () => requestedY.get(),
    (y, previous) => {
      if (isActive && previous !== null && y !== previous) scrollTo(scroller, 0, Math.max(y, 0), false);
    },
  );

  useAnimatedReaction(
    () => pulls.get(),
    (count, previous) => {
      if (isActive && refresh && previous !== null && count !== previous) scheduleOnRN(refresh);
    },
  );

  useAnimatedReaction(
    () => ({ y: offset.get(), isFree: !isHeld.get() }),
    ({ y, isFree }) => {
      if (snapThreshold === undefined) return;
      cancelAnimation(snapTimer);
      const target = isActive && isFree ? getSnapOffset(y, headerHeight, snapThreshold) : undefined;
      if (target === undefined) return;
      snapTimer.set(0);
      snapTimer.set(
        withTiming(1, { duration: snapDelay, reduceMotion: ReduceMotion.Never }, isFinished => {
          if (isFinished) scrollTo(scroller, 0, target, true);
        }),
      );
    },
  );

  useScrollsToTop(scroller, () => {
    if (!isActive) return;
    cancelAnimation(requestedY);
    scroller.current?.scrollTo({ y: 0, animated: true });
  });

  const scrollProps = {
    onScroll,
    scrollEventThrottle: 16,
    onContentSizeChange: (_width: number, measured: number) => contentHeight.set(measured),
    refreshControl: refreshControl && cloneElement(refreshControl, { progressViewOffset: headerHeight }),
    scrollIndicatorInsets: { top: headerHeight },
    // Even a short tab must scroll far enough to close the header.
    contentContainerStyle: { paddingTop: headerHeight, minHeight: height - barHeight + headerHeight },
  };
  return { scroller, scrollProps };
};
