/*
 * Adds touch gestures to a bubble: a double tap or a long press focuses it, and a drag to the left
 * replies. Gesture callbacks are worklets, which move shared values directly and schedule ordinary
 * functions on the React Native thread. A swipe measures the bubble when the finger lands, follows
 * it up to a threshold, replies once and slides back. The reply glyph reads the same offset and
 * threshold.
 */
import { type PropsWithChildren, type Ref, useState } from 'react';
import {
  type HostInstance,
  Platform,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import {
  GestureDetector,
  useLongPressGesture,
  usePanGesture,
  useSimultaneousGestures,
  useTapGesture,
} from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useHaptics } from '@/components/buttons/useHaptics';
import { Octicons } from '@/components/glyphs/glyphSets';
import { easing } from '@/components/theme/easing';
import { sizes } from '@/components/theme/sizes';
import { suppressClick } from '@/platform/suppressClick';
import { scrollsVertically } from '@/utilities/scrollsVertically';
import { withSteadyChildren } from '@/utilities/withSteadyChildren';

const shrink = { duration: 200 };
const swipeStart = 40;

/** How far a bubble must be dragged to reply. Without its width, a third of the window. */
const swipeThreshold = (windowWidth: number, bubbleWidth?: number) =>
  Math.min(windowWidth / 3, bubbleWidth ? Math.max(bubbleWidth - 100, 35) : windowWidth);

type GesturesProps = PropsWithChildren<{
  ref: Ref<HostInstance>;
  style: StyleProp<ViewStyle>;
  disabled: boolean;
  /** A double tap, a long press or a right click. */
  onFocus: () => void;
}>;

const MessageGestures = ({ ref, style, disabled, onFocus, children }: GesturesProps) => {
  const scale = useSharedValue(1);
  const scaled = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  const doubleTap = useTapGesture(
    scrollsVertically({
      enabled: !disabled,
      numberOfTaps: 2,
      maxDistance: 20,
      onActivate: () => {
        'worklet';
        scheduleOnRN(onFocus);
      },
    }),
  );
  const hold = useLongPressGesture(
    scrollsVertically({
      enabled: !disabled,
      onActivate: () => {
        'worklet';
        // Focus waits until the bubble has finished shrinking, 200 ms after the press is
        // recognized. Letting go sooner starts another animation on the same value, so this one
        // ends unfinished and nothing is focused. Once finished, it grows back without waiting for
        // the finger to lift.
        scale.set(
          withTiming(0.985, shrink, isFinished => {
            if (!isFinished) return;
            scheduleOnRN(onFocus);
            scale.set(withTiming(1, shrink));
          }),
        );
      },
      onDeactivate: () => {
        'worklet';
        scale.set(withTiming(1, shrink));
      },
    }),
  );
  const gesture = useSimultaneousGestures(doubleTap, hold);
  // In a browser a right click focuses too. A disabled bubble gets no handler, so the browser's
  // own menu still appears.
  const browserProps: object = Platform.OS === 'web' && !disabled ? { onContextMenu: onFocus } : {};

  // The ref goes to a plain inner view for measuring. It must not be collapsed, or Android could
  // flatten it away and leave nothing to measure.
  return (
    <GestureDetector gesture={gesture}>
      <Animated.View style={[style, scaled]}>
        <View {...browserProps} ref={ref} collapsable={false} testID="message-bubble">
          {children}
        </View>
      </Animated.View>
    </GestureDetector>
  );
};

export const DirectQuibMessageGesturesHandler = withSteadyChildren(MessageGestures);

const ReplyGlyph = ({ offset, threshold }: Record<'offset' | 'threshold', SharedValue<number>>) => {
  const revealed = useAnimatedStyle(() => {
    // Dragging left makes the offset negative. With a threshold of 100, an offset of -40 gives a
    // progress of 0.6: the glyph has that opacity and scale and is still turned by 108 degrees. It
    // is complete at two thirds of the way.
    const progress = Math.min(1, (-offset.get() * 1.5) / threshold.get());
    return { opacity: progress, transform: [{ rotate: `${270 * (1 - progress)}deg` }, { scale: progress }] };
  });
  return (
    <Animated.View style={[styles.glyph, revealed]}>
      <Octicons name="reply" size={16} />
    </Animated.View>
  );
};

type SwipeProps = PropsWithChildren<{
  disabled: boolean;
  /** Called when a finger lands. Reports the bubble's width where the threshold depends on it. */
  measureBubble: (report: (width?: number) => void) => void;
  onSwipeCallback: () => void;
}>;

const SwipeToReply = ({ disabled, measureBubble, onSwipeCallback, children }: SwipeProps) => {
  const { width: windowWidth } = useWindowDimensions();
  const { triggerImpactAsync } = useHaptics();
  const offset = useSharedValue(0);
  const hasReplied = useSharedValue(false);
  const threshold = useSharedValue(swipeThreshold(windowWidth));
  // Most rows are never swiped, so they do without the glyph.
  const [wasSwiped, setWasSwiped] = useState(false);

  // In a window 390 wide the limit is 130. A bubble of 200 needs a drag of 100, one of 120 needs
  // the minimum of 35, and one of 300 or of unknown width needs 130.
  const measure = () => measureBubble(width => threshold.set(swipeThreshold(windowWidth, width)));
  const showGlyph = () => setWasSwiped(true);
  const reply = () => {
    void triggerImpactAsync();
    onSwipeCallback();
  };
  // The pan starts after 40 to the left. To the right it would take the window's full width, so in
  // practice it doesn't start, and 40 up or down leaves the touch to the scrolling list.
  const pan = usePanGesture(
    scrollsVertically({
      enabled: !disabled,
      activeOffsetX: [-swipeStart, windowWidth],
      failOffsetY: [-swipeStart, swipeStart],
      // Measuring takes a moment, so it begins at touch down, before the drag has gone far enough
      // to activate.
      onBegin: () => {
        'worklet';
        scheduleOnRN(measure);
      },
      onActivate: () => {
        'worklet';
        scheduleOnRN(showGlyph);
      },
      onUpdate: ({ translationX }) => {
        'worklet';
        // After a reply the finger may go on moving. Ignoring it prevents a second reply and
        // leaves the slide back undisturbed.
        if (hasReplied.get()) return;
        // With a threshold of 100, a translation of -80 moves the bubble by -80, one of 30 leaves
        // it at 0, and -101 replies.
        if (-translationX <= threshold.get()) return offset.set(Math.min(0, translationX));
        hasReplied.set(true);
        scheduleOnRN(reply);
        offset.set(withTiming(0, { duration: 400, easing }));
      },
      // Readies the next swipe and brings the bubble home, whether or not it replied. If the
      // slower return is still running, this one takes over from where the bubble is.
      onDeactivate: () => {
        'worklet';
        hasReplied.set(false);
        scheduleOnRN(suppressClick);
        offset.set(withTiming(0, { duration: 200, easing }));
      },
    }),
  );

  const dragged = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));

  // The glyph stays outside the moving view, so the bubble slides away from it, and comes first so
  // that the bubble covers it.
  return (
    <GestureDetector gesture={pan}>
      <View collapsable={false}>
        {wasSwiped && <ReplyGlyph offset={offset} threshold={threshold} />}
        <Animated.View style={dragged}>{children}</Animated.View>
      </View>
    </GestureDetector>
  );
};

export const SwipeToReplyDirectQuibWrapper = withSteadyChildren(SwipeToReply);

const styles = StyleSheet.create({
  glyph: { position: 'absolute', top: '50%', right: sizes.s4, marginTop: -sizes.s2, pointerEvents: 'none' },
});
