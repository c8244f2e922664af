/*
 * Wraps children in a themed background, either as a plain view or as a bordered card that fades
 * and slides in once, when it mounts. Switching `animated` later changes the component type, which
 * remounts the children.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useOnMount } from '@/utilities/hooks';

const Card = ({ style, children }: PropsWithChildren<{ style: StyleProp<ViewStyle> }>) => {
  const { atoms } = useTheme();
  const progress = useSharedValue(0);
  useOnMount(() => progress.set(withTiming(1, { duration: 150 })));
  // Starts transparent and 10 points too high; at a progress of 0.5 it is half opaque and 5 points
  // high.
  const entrance = useAnimatedStyle(() => ({
    opacity: progress.value,
    transform: [{ translateY: -10 * (1 - progress.value) }],
  }));
  return (
    <Animated.View style={[styles.card, atoms.border, atoms.roundedLg, style, entrance]}>
      {children}
    </Animated.View>
  );
};

/** Groups a block of a screen; when `animated`, as a card that slides into place. */
export const ScreenPanel = ({
  animated = false,
  dangerouslyApplyExtraStyles,
  children,
}: PropsWithChildren<{ animated?: boolean; dangerouslyApplyExtraStyles?: StyleProp<ViewStyle> }>) => {
  const { colors } = useTheme();
  // The extra styles come last, so they can override the background.
  const style = [{ backgroundColor: colors.bgAppStart }, dangerouslyApplyExtraStyles];
  return animated ? <Card style={style}>{children}</Card> : <View style={style}>{children}</View>;
};

const styles = StyleSheet.create({ card: { marginHorizontal: sizes.s3 } });
