/*
 * Animates a loading indicator in which a cube walks a 2 by 2 grid while bars grow behind it and
 * then shrink again. One shared value, the step, drives it all: the effect moves it from 0 to 7
 * and back without end, and the cube and the three bars look up their geometry for it in the
 * keyframe tables. No React render is needed while it runs.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

const side = 16;
const stepTime = 300;
/**
 * The keyframe arrays below are read against these positions, so each needs exactly one number per
 * step.
 */
const steps = [0, 1, 2, 3, 4, 5, 6, 7];

// Keyframes for the cube's position and each bar's start and end.
const cube = { x: [0, 16, 16, 0, 0, 16, 16, 0], y: [0, 0, 16, 16, 0, 0, 16, 16] };
/**
 * At steps 0 and 7 each bar has no length, so just the cube shows. At step 3 the bars cover the
 * whole square, which is why the left edge needs no bar.
 */
const bars = {
  top: { from: [0, 0, 0, 0, 0, 32, 32, 32], to: [0, 32, 32, 32, 32, 32, 32, 32] },
  right: { from: [0, 0, 0, 0, 0, 0, 32, 32], to: [0, 0, 32, 32, 32, 32, 32, 32] },
  bottom: { from: [32, 32, 32, 0, 0, 0, 0, 0], to: [32, 32, 32, 32, 32, 32, 32, 0] },
};

const styles = StyleSheet.create({
  box: { width: 2 * side, height: 2 * side, marginBottom: sizes.s2 },
  piece: { position: 'absolute' },
});

const Bar = ({ edge, step }: { edge: keyof typeof bars; step: SharedValue<number> }) => {
  const { colors } = useTheme();
  const { from, to } = bars[edge];
  const drawn = useAnimatedStyle(() => {
    const start = interpolate(step.get(), steps, from);
    // For the top bar at step 4.5, start is 16 and the end is 32, so the length is 16.
    const length = Math.max(0, interpolate(step.get(), steps, to) - start);
    return edge === 'right'
      ? { left: side, top: start, width: side, height: length }
      : { left: start, top: edge === 'top' ? 0 : side, width: length, height: side };
  });
  return <Animated.View style={[styles.piece, { backgroundColor: colors.borderDefault }, drawn]} />;
};

/** A cube that moves around a square, leaving a trail. */
export const SquareSpinner = () => {
  const { colors } = useTheme();
  const step = useSharedValue(0);
  useEffect(() => {
    const last = steps.length - 1;
    // Linear easing gives each step the same 300 ms, 2100 ms for a run of seven. The final true
    // plays the run backwards instead of jumping to 0.
    step.set(withRepeat(withTiming(last, { duration: last * stepTime, easing: Easing.linear }), -1, true));
  }, [step]);
  const moved = useAnimatedStyle(() => ({
    transform: [
      { translateX: interpolate(step.get(), steps, cube.x) },
      { translateY: interpolate(step.get(), steps, cube.y) },
    ],
  }));
  // Later siblings are drawn on top, so the cube has to come after the bars.
  return (
    <View style={styles.box} accessibilityRole="progressbar" accessibilityLabel="Loading">
      <Bar edge="top" step={step} />
      <Bar edge="right" step={step} />
      <Bar edge="bottom" step={step} />
      <Animated.View
        style={[styles.piece, { width: side, height: side, backgroundColor: colors.textLink }, moved]}
      />
    </View>
  );
};
