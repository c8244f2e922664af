import type { ReactNode } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { DrawerAvatar } from './DrawerAvatar';
import { useScreen } from './useScreen';

export const topBarHeight = 48;

/** The bar's offset after a scroll: hidden on scroll down, revealed on scroll up and at the top. */
export const slideBar = (translateY: number, { from, to }: { from: number; to: number }) =>
  to <= 0 ? 0 : Math.min(0, Math.max(-topBarHeight, translateY - (to - from)));

const styles = StyleSheet.create({
  // Clips the bar so that it doesn't slide over the status bar.
  frame: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: topBarHeight,
    zIndex: 1,
    overflow: 'hidden',
    pointerEvents: 'box-none',
  },
  bar: { height: topBarHeight, alignItems: 'center', justifyContent: 'center', paddingHorizontal: sizes.s15 },
  side: { position: 'absolute', top: 0, bottom: 0, justifyContent: 'center' },
  left: { left: 16 },
  right: { right: 16 },
});

type TopBarOptions = { title?: ReactNode; leftIcon?: ReactNode; rightIcon?: ReactNode };

export const TopBar = ({ title, leftIcon, rightIcon }: TopBarOptions) => (
  <View style={styles.bar}>
    <View style={[styles.side, styles.left]}>{leftIcon ?? <DrawerAvatar />}</View>
    {title}
    <View style={[styles.side, styles.right]}>{rightIcon}</View>
  </View>
);

/** The top bar of a tab's first screen. It is fixed unless the screen passes `scrollProps` to its list. */
export const useTopBar = (options: TopBarOptions) => {
  const { colors } = useTheme();
  const { top } = useSafeAreaInsets();
  const { insetTop } = useScreen();
  const translateY = useSharedValue(0);
  const scrolledTo = useSharedValue(0);
  const sliding = useAnimatedStyle(() => ({ transform: [{ translateY: translateY.value }] }));

  return {
    topBar: (
      <View style={[styles.frame, { top: insetTop ? 0 : top }]}>
        <Animated.View style={[{ backgroundColor: colors.bgNavBar }, sliding]}>
          <TopBar {...options} />
        </Animated.View>
      </View>
    ),
    scrollProps: {
      scrollEventThrottle: 16,
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
        const { y } = nativeEvent.contentOffset;
        translateY.set(slideBar(translateY.get(), { from: scrolledTo.get(), to: y }));
        scrolledTo.set(y);
      },
    },
    translateY,
  };
};
