/*
 * Draws a track with a thumb and confirms an action once the thumb has been dragged far enough.
 * The drag lives in shared values that worklets read and write, while the decision to confirm
 * falls on the React Native side, where the guard and the newest props are. Swipes, accessibility
 * actions and clicks with `detail` 0 all end in `complete`, which marks the swipe as done, sends
 * the thumb to the end and schedules `confirm`. That either calls `onConfirmed` or sends the thumb
 * back.
 */
import type { ReactNode } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, {
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { easing } from '@/components/theme/easing';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { waitingState } from '@/platform/waitingState';
import { useLatest } from '@/utilities/hooks';
import { scrollsVertically } from '@/utilities/scrollsVertically';
import { type ControlGuard, useTapGuard } from './useTapGuard';

/**
 * A share of the thumb's travel, not of the track's width. With 238 to travel, a release beyond
 * 154.7 confirms.
 */
const confirmedFrom = 0.65;
const motion = { duration: 200, easing };

/**
 * In both shapes, the thumb and its inset on two sides fill the height: 54 + 2 * 4 = 62, and 50 +
 * 2 * 0 = 50. Change them together.
 */
const shapes = {
  old: { height: 62, radius: 31, thumb: 54, inset: 4, thumbRadius: 27 },
  new: { height: 50, radius: 12, thumb: 50, inset: 0, thumbRadius: 12 },
};

type SwipeToConfirmProps = {
  /** Text or an element to show on the track. */
  title: ReactNode;
  /**
   * The result is ignored: a promise is not awaited, and a rejection is not caught here.
   */
  onConfirmed: () => unknown;
  disabled?: boolean;
  /** Returns the thumb to the start after confirming. */
  autoReset?: boolean;
  /**
   * 'destructive' has the measures of 'old' and differs only in the thumb's color.
   */
  variant?: 'old' | 'new' | 'destructive';
  iconOverride?: ReactNode;
  /** Shows the title again once the swipe is complete, for a title that reports progress. */
  showsTitleWhenDone?: boolean;
};

/** Handles the thumb's drag; confirms once per swipe that passes the threshold. */
const useSlide = ({
  disabled,
  guard,
  autoReset,
  onConfirmed,
  thumbEnd,
}: Required<Pick<SwipeToConfirmProps, 'disabled' | 'autoReset' | 'onConfirmed'>> & {
  guard: ControlGuard;
  /**
   * Where the thumb ends while at rest, measured from the track's left edge: 54 + 4 = 58 for the
   * old shape.
   */
  thumbEnd: number;
}) => {
  // How far the thumb can travel, which is 0 until the track has been laid out. An old track 300
  // wide gives 300 - 54 - 2 * 4 = 238.
  const length = useSharedValue(0);
  const offset = useSharedValue(0);
  // Set from the moment a swipe completes until the thumb is back, so that one swipe can't confirm
  // twice. Without `autoReset` it stays set, unless `confirm` refuses.
  const isDone = useSharedValue(false);
  const isHeld = useSharedValue(false);
  // `confirm` runs later than the render that scheduled it, so it reads the props from here
  // instead of from its closure.
  const latest = useLatest({ disabled, onConfirmed });

  const resetThumb = () => {
    'worklet';
    // `isDone` is cleared at once rather than after the animation, so a refused swipe can be
    // repeated immediately.
    offset.set(withTiming(0, motion));
    isDone.set(false);
  };

  const confirm = () => {
    // The control may have been disabled mid-swipe.
    if (latest.current.disabled || !guard.accepts()) resetThumb();
    else latest.current.onConfirmed();
  };

  const complete = () => {
    'worklet';
    if (isDone.get()) return;
    isDone.set(true);
    // With `autoReset`, the thumb takes 200 ms to the end, rests for 250 and takes 200 back. Only
    // then does `isDone` allow another swipe.
    offset.set(
      withTiming(length.get(), motion, () => {
        if (autoReset)
          offset.set(
            withDelay(
              250,
              withTiming(0, motion, () => isDone.set(false)),
            ),
          );
      }),
    );
    // Scheduled right away, so `onConfirmed` doesn't wait for the thumb to arrive.
    scheduleOnRN(confirm);
  };

  const gesture = usePanGesture(
    scrollsVertically({
      // Covers the whole track and is never disabled: a swipe that it leaves to the browser or the stack goes back.
      activeOffsetX: [-8, 8],
      failOffsetY: [-24, 24],
      testID: 'SwipeToConfirm',
      onBegin: ({ x }) => {
        'worklet';
        // Decided once per touch: a swipe that begins beside the thumb is still claimed by the
        // gesture, but doesn't move the thumb.
        isHeld.set(x < thumbEnd && !disabled && guard.isOpen);
      },
      onUpdate: ({ translationX }) => {
        'worklet';
        if (isHeld.get() && !isDone.get()) offset.set(Math.max(0, Math.min(translationX, length.get())));
      },
      onDeactivate: ({ canceled }) => {
        'worklet';
        if (isDone.get()) return;
        // The comparison is strict, so before layout, when offset and length are both 0, a release
        // doesn't confirm.
        if (!canceled && offset.get() > length.get() * confirmedFrom) complete();
        else offset.set(withTiming(0, motion));
      },
    }),
  );
  return { length, offset, isDone, gesture, complete };
};

/** Requires a swipe instead of a press, for actions that must not happen by accident. */
export const SwipeToConfirm = ({
  title,
  onConfirmed,
  disabled = false,
  autoReset = true,
  variant = 'old',
  iconOverride,
  showsTitleWhenDone = false,
}: SwipeToConfirmProps) => {
  const { colors } = useTheme();
  const guard = useTapGuard();
  const shape = shapes[variant === 'new' ? 'new' : 'old'];
  const { length, offset, isDone, gesture, complete } = useSlide({
    disabled,
    guard,
    autoReset,
    onConfirmed,
    thumbEnd: shape.thumb + shape.inset,
  });

  const thumbStyle = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));
  // The title has faded out when the thumb reaches the confirming point: with 238 to travel, it is
  // at half opacity near 77. `Math.max(1, …)` keeps the input range from collapsing to [0, 0]
  // before layout.
  const titleStyle = useAnimatedStyle(() => ({
    opacity:
      showsTitleWhenDone && isDone.get()
        ? 1
        : interpolate(offset.get(), [0, Math.max(1, length.get() * confirmedFrom)], [1, 0], 'clamp'),
  }));
  // Checks first, because `complete` moves the thumb before `confirm` gets to check.
  const activate = () => {
    if (!disabled && guard.accepts()) complete();
  };
  // In browsers, keyboard and screen reader clicks (`detail` 0) confirm directly; a mouse has to drag.
  const click = ({ nativeEvent }: GestureResponderEvent) => {
    if ('detail' in nativeEvent && nativeEvent.detail === 0) activate();
  };

  return (
    <GestureDetector gesture={gesture}>
      <View
        accessible
        accessibilityRole="button"
        accessibilityLabel={typeof title === 'string' ? title : undefined}
        {...(disabled ? { 'aria-disabled': true } : waitingState(!guard.isOpen))}
        accessibilityActions={[{ name: 'activate' }]}
        onAccessibilityAction={activate}
        onAccessibilityTap={activate}
        onClick={click}
        onLayout={({ nativeEvent }) => length.set(nativeEvent.layout.width - shape.thumb - 2 * shape.inset)}
        style={[
          styles.track,
          { height: shape.height, borderRadius: shape.radius, backgroundColor: colors.bgMuted },
          (disabled || !guard.isOpen) && styles.disabled,
        ]}
      >
        <ClearOfToasts />
        <Animated.View style={[styles.title, { paddingHorizontal: shape.thumb + 8 }, titleStyle]}>
          {typeof title === 'string' ? (
            <Text2 weight="semibold" align="center" numberOfLines={2}>
              {title}
            </Text2>
          ) : (
            title
          )}
        </Animated.View>
        <Animated.View
          style={[
            styles.thumb,
            {
              width: shape.thumb,
              height: shape.thumb,
              margin: shape.inset,
              borderRadius: shape.thumbRadius,
              backgroundColor: variant === 'destructive' ? colors.actionDanger : colors.swipeThumb,
            },
            thumbStyle,
          ]}
        >
          {iconOverride ?? <Chevrons isDouble={variant === 'new'} />}
        </Animated.View>
      </View>
    </GestureDetector>
  );
};

/**
 * The negative margin pulls the second chevron 14 back over the first, which is 24 wide, so the
 * two read as one sign.
 */
const Chevrons = ({ isDouble }: { isDouble: boolean }) => {
  const { colors } = useTheme();
  return (
    <>
      <Octicons name="chevron-right" size={24} color={colors.textLight} />
      {isDouble && (
        <Octicons name="chevron-right" size={24} color={colors.textLight} style={styles.secondChevron} />
      )}
    </>
  );
};

const styles = StyleSheet.create({
  track: { justifyContent: 'center', overflow: 'hidden' },
  title: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    left: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  thumb: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  secondChevron: { marginLeft: -14 },
  disabled: { opacity: 0.5 },
});
