/*
 * Runs an endless opacity animation on a shared value, without rendering again for each frame.
 */
import { useEffect } from 'react';
import type { ViewProps } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from 'react-native-reanimated';

/** Fades out and in again, without end. */
export const BlinkingView = ({ style }: Pick<ViewProps, 'style'>) => {
  const opacity = useSharedValue(1);
  useEffect(() => {
    const fadeIn = withTiming(1, { duration: 700, easing: Easing.bezier(0.9, 0, 0.1, 1) });
    opacity.set(withRepeat(withSequence(withTiming(0), fadeIn), -1, true));
    // A repeat count of -1 never finishes, so unmounting has to stop it.
    return () => cancelAnimation(opacity);
  }, [opacity]);
  // Applied after the caller's style, so this opacity wins.
  const blinking = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return <Animated.View style={[style, blinking]} />;
};
