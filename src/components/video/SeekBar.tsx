/*
 * Shows the current and total time on either side of a bar that can be dragged, tapped or stepped
 * by accessibility actions. During a touch a local position replaces the one from the props, so
 * the thumb follows the finger and `onSeek` is called once, at the end. Touches become times
 * through the bar's width, which is known only after layout.
 */
import { useState } from 'react';
import { type AccessibilityActionEvent, type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { getMinutesSecondsFromMilliseconds } from '@/utilities/numbers';

/**
 * Ten seconds in milliseconds, the distance of one accessibility step.
 */
const step = 10_000;

type SeekBarProps = {
  /** Milliseconds, like the duration. */
  position: number;
  duration: number;
  onSeek: (position: number) => void;
  /** Called when a drag starts or ends; the controls stay visible during it. */
  onDragChange: (isDragging: boolean) => void;
};

export const SeekBar = ({ position, duration, onSeek, onDragChange }: SeekBarProps) => {
  const { colors } = useTheme();
  const [width, setWidth] = useState(0);
  // The dragged position, shown until the video has seeked.
  const [dragged, setDragged] = useState<number>();

  const shown = dragged ?? position;
  // The part played, kept between 0 and 1, and 0 while the duration is unknown, which avoids
  // dividing by zero. At 15,000 of 60,000 it is 0.25. On a bar 300 wide the thumb's left edge is
  // then 75 - 7 = 68, which centres its 14 points on the end of the played part.
  const share = duration > 0 ? Math.min(1, Math.max(0, shown / duration)) : 0;
  // The reverse conversion, from a touch to milliseconds. With the same bar, x = 75 gives 15,000,
  // while a finger beyond either end gives 0 or the full duration. Before layout the width is 0
  // and so is the result.
  const placeOf = (x: number) => (width > 0 ? Math.min(1, Math.max(0, x / width)) * duration : 0);

  // The callbacks set React state and call props, so they must run on the JS thread. With no
  // minimum distance a touch counts before it moves, which is how a plain tap seeks.
  const drag = Gesture.Pan()
    .runOnJS(true)
    .minDistance(0)
    .onBegin(({ x }) => {
      onDragChange(true);
      setDragged(placeOf(x));
    })
    .onUpdate(({ x }) => setDragged(placeOf(x)))
    .onFinalize(({ x }) => {
      // `onFinalize` also runs for a gesture that is cancelled, so the drag is reported as over in
      // that case too and the controls don't stay held.
      onSeek(placeOf(x));
      setDragged(undefined);
      onDragChange(false);
    });

  const onAction = ({ nativeEvent: { actionName } }: AccessibilityActionEvent) => {
    // Only two actions are declared below, so anything but an increment steps back. The result
    // stays within the video: a step forward from 55,000 of 60,000 gives 60,000.
    const target = position + (actionName === 'increment' ? step : -step);
    onSeek(Math.min(duration, Math.max(0, target)));
  };

  const time = (milliseconds: number) => (
    <Text2 size="sm" color="light" style={styles.time}>
      {getMinutesSecondsFromMilliseconds(milliseconds)}
    </Text2>
  );

  return (
    <View style={styles.row}>
      {time(shown)}
      <GestureDetector gesture={drag}>
        <View
          accessible
          accessibilityRole="adjustable"
          accessibilityLabel="Position"
          accessibilityValue={{
            min: 0,
            max: Math.round(duration / 1000),
            now: Math.round(shown / 1000),
            text: getMinutesSecondsFromMilliseconds(shown),
          }}
          accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
          onAccessibilityAction={onAction}
          onLayout={({ nativeEvent }: LayoutChangeEvent) => setWidth(nativeEvent.layout.width)}
          style={styles.touch}
        >
          <View style={[styles.track, { backgroundColor: colors.bgTranslucentWhite }]}>
            <View style={[styles.passed, { width: `${share * 100}%`, backgroundColor: colors.textLight }]} />
          </View>
          <View style={[styles.thumb, { left: share * width - 7, backgroundColor: colors.textLight }]} />
        </View>
      </GestureDetector>
      {time(duration)}
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  time: { minWidth: 36, textAlign: 'center', fontVariant: ['tabular-nums'] },
  touch: { flex: 1, height: 44, justifyContent: 'center' },
  track: { height: 4, borderRadius: 2, overflow: 'hidden' },
  passed: { height: 4 },
  thumb: { position: 'absolute', width: 14, height: 14, borderRadius: 7 },
});
