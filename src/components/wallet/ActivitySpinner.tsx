/*
 * Draws a ring with a coloured arc on it, turned by a wrapper that can spin any children. The
 * rotation comes from a shared value, so it needs no renders.
 */
import { type PropsWithChildren, useEffect } from 'react';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';
import { useTheme } from '@/components/theme/ThemeProvider';

/** Turns its children once a second, for as long as it is mounted. */
export const Spinning = ({ children }: PropsWithChildren) => {
  const progress = useSharedValue(0);
  useEffect(() => {
    // -1 repeats without end. Each round jumps from 1 to 0, which is unseen because 360 and 0
    // degrees look alike, and linear easing keeps the speed even across it.
    progress.set(withRepeat(withTiming(1, { duration: 1000, easing: Easing.linear }), -1));
    return () => {
      cancelAnimation(progress);
      progress.set(0);
    };
  }, [progress]);
  const turned = useAnimatedStyle(() => ({ transform: [{ rotate: `${progress.get() * 360}deg` }] }));
  return <Animated.View style={turned}>{children}</Animated.View>;
};

const size = 80;
const strokeWidth = 8;

export const ActivitySpinner = () => {
  const { colors } = useTheme();
  // A stroke lies half outside its radius: 36 + 4 = 40 just fits the 80 wide drawing.
  const ring = { cx: size / 2, cy: size / 2, r: (size - strokeWidth) / 2, strokeWidth, fill: 'none' };
  // About 75.4, a third of the circumference. The gap is twice that, so exactly one arc shows.
  const third = (2 * Math.PI * ring.r) / 3;
  return (
    <Spinning>
      <Svg width={size} height={size} aria-hidden>
        <Circle {...ring} stroke={colors.bgMuted} />
        <Circle
          {...ring}
          stroke={colors.textLinkFigma}
          strokeOpacity={0.9}
          strokeLinecap="round"
          strokeDasharray={[third, 2 * third]}
        />
      </Svg>
    </Spinning>
  );
};
