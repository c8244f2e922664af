import { type PropsWithChildren, type ReactNode, Suspense, useState } from 'react';
import { type LayoutChangeEvent, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { cancelAnimation, useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ControlledPager } from './ControlledPager';
import { CollapsibleTabsScrollView } from './collapsibleLists';
import { CollapsibleTabContext, getCollapsedHeight, type TabLayout, useCollapsibleTab } from './collapsing';
import { buildCollapsibleTabBar } from './tabBars';
import { useHeaderGestures } from './useHeaderGestures';

type CollapsibleTabsProps = {
  header: ReactNode;
  /** Each tab's content must render one of the scroll views in `collapsibleLists`. Names are unique. */
  tabs: readonly { name: string; content: ReactNode }[];
  index: number;
  onIndexChange: (index: number) => void;
  failureStyle?: StyleProp<ViewStyle>;
  /** A header left partly collapsed closes from this share of its height on, and opens below it. */
  snapThreshold?: number;
};

const TabBar = buildCollapsibleTabBar();

const minFailureHeight = 320;

const FailureFrame = ({ children }: PropsWithChildren) => {
  const { height, headerHeight, barHeight } = useCollapsibleTab();
  return (
    <CollapsibleTabsScrollView>
      <View style={{ height: Math.max(height - headerHeight - barHeight, minFailureHeight) }}>
        {children}
      </View>
    </CollapsibleTabsScrollView>
  );
};

const TabContent = ({
  failureStyle,
  children,
}: PropsWithChildren<Pick<CollapsibleTabsProps, 'failureStyle'>>) => (
  <RetryableErrorBoundary FailureFrame={FailureFrame} containerStyle={failureStyle}>
    <Suspense
      fallback={
        <CollapsibleTabsScrollView>
          <LoadingIndicator size="large" style={styles.spinner} />
        </CollapsibleTabsScrollView>
      }
    >
      {children}
    </Suspense>
  </RetryableErrorBoundary>
);

/**
 * Swipeable tabs under a header that scrolls away with them. The header and the bar lie over the tabs, which are
 * padded to clear them. Each tab mounts when it is first shown, and loads and fails on its own.
 */
export const CollapsibleTabs = ({
  header,
  tabs,
  index,
  onIndexChange,
  failureStyle,
  snapThreshold,
}: CollapsibleTabsProps) => {
  const { colors } = useTheme();
  const scrollY = useSharedValue(0);
  const requestedY = useSharedValue(0);
  const pulls = useSharedValue(0);
  const isHeld = useSharedValue(false);
  const motion = { scrollY, requestedY, pulls, isHeld };
  const { pan, headerProps, pagesProps } = useHeaderGestures(motion);

  const [layout, setLayout] = useState<TabLayout>({ height: 0, headerHeight: 0, barHeight: 0 });
  const { height, headerHeight, barHeight } = layout;
  const measure = (part: keyof TabLayout) => (event: LayoutChangeEvent) => {
    const { width, height: measured } = event.nativeEvent.layout;
    // A hidden screen has no size; keeping the last one keeps the tabs mounted and in place.
    if (width > 0) setLayout(known => ({ ...known, [part]: measured }));
  };

  const collapse = useAnimatedStyle(() => ({
    transform: [{ translateY: -getCollapsedHeight(scrollY.get(), headerHeight) }],
  }));

  const select = (selected: number) => {
    cancelAnimation(requestedY);
    onIndexChange(selected);
  };
  const tabNames = tabs.map(tab => tab.name);

  return (
    <View style={styles.frame} onLayout={measure('height')}>
      <GestureDetector gesture={pan}>
        <Animated.View
          {...headerProps}
          style={[styles.top, { backgroundColor: colors.bgAppStart }, collapse]}
        >
          <View onLayout={measure('headerHeight')}>{header}</View>
          <View onLayout={measure('barHeight')}>
            <TabBar index={index} tabNames={tabNames} onTabPress={name => select(tabNames.indexOf(name))} />
          </View>
        </Animated.View>
      </GestureDetector>
      {/* Starts below the pinned bar, so that rows behind it don't count as viewed. */}
      <View {...pagesProps} style={[styles.frame, { marginTop: barHeight }]}>
        <ControlledPager lazy index={index} onSwipe={select}>
          {tabs.map(({ name, content }, at) => (
            <CollapsibleTabContext
              key={name}
              value={{ ...layout, motion, snapThreshold, isActive: at === index }}
            >
              {height > 0 && barHeight > 0 && <TabContent failureStyle={failureStyle}>{content}</TabContent>}
            </CollapsibleTabContext>
          ))}
        </ControlledPager>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: 'hidden' },
  top: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1 },
  spinner: { marginTop: 48 },
});
