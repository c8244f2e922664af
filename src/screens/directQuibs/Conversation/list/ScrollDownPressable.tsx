/*
 * Draws the round button that takes the reader to the newest message. The parent shows and hides
 * it by mounting and unmounting it, which plays the 200 ms entrance and exit. A press is reported
 * to analytics first and then handed to `onPress`.
 */
import { Platform, StyleSheet } from 'react-native';
import Animated, {
  FadeIn,
  Keyframe,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * Both ends of the animation, shared so that the exit is the entrance played backwards.
 */
const hidden = { opacity: 0, transform: [{ scale: 0.7 }] };
const shown = { opacity: 1, transform: [{ scale: 1 }] };
const ScaleAndFadeIn = Platform.select({
  // A browser that is busy for a second loses keyframes of our own before they begin, and the button would stay hidden.
  web: FadeIn.duration(200),
  default: new Keyframe({ 0: hidden, 100: shown }).duration(200),
});
const ScaleAndFadeOut = new Keyframe({ 0: shown, 100: hidden }).duration(200);

export const ScrollDownPressable = ({ onPress }: { onPress: () => void }) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const scale = useSharedValue(1);
  const scaled = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  // Each change starts from the current scale, so a quick release turns round without a jump. At
  // 1.075 the circle of 56 is drawn about 60 wide.
  const scaleTo = (value: number) => scale.set(withTiming(value, { duration: 100 }));
  const press = () => {
    trackEvent(SharedAmpEvent.ClickScrollDownDirectQuibs, {});
    onPress();
  };
  // The outer view carries the entrance and exit, the inner one the press. On a single view, both
  // would write to the same `transform`.
  return (
    <Animated.View entering={ScaleAndFadeIn} exiting={ScaleAndFadeOut} style={styles.place}>
      <Press
        accessibilityLabel="Scroll to the newest message"
        withHaptic
        hitSlop={0}
        pressedStyle={null}
        onPressIn={() => scaleTo(1.075)}
        onPressOut={() => scaleTo(1)}
        onPress={press}
      >
        <Animated.View
          style={[
            styles.circle,
            atoms.border,
            atoms.shadow,
            { backgroundColor: colors.bgScrollDown },
            scaled,
          ]}
        >
          <Octicons name="chevron-down" size={28} />
        </Animated.View>
      </Press>
    </Animated.View>
  );
};

const styles = StyleSheet.create({
  place: { position: 'absolute', right: sizes.s3, bottom: sizes.s16 },
  circle: { width: 56, height: 56, borderRadius: 28, alignItems: 'center', justifyContent: 'center' },
});
