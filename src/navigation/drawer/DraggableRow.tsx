import { type ComponentProps, type ReactElement, useEffect } from 'react';
import { StyleSheet, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useSharedValue } from 'react-native-reanimated';
import { ListCell } from '@/platform/ListCell';
import { clickedInPlace } from '@/platform/suppressClick';
import { pickUpDelay } from './FeedRow';
import { dragBy, drop, offsetAt, useRowDrag } from './rowDrag';

const glideDuration = 150;
const glide = { transitionProperty: 'transform', transitionDuration: glideDuration } as const;

const styles = StyleSheet.create({
  // In a browser, cells clip their rows.
  unclipped: { contain: 'none' } as ViewStyle,
  aboveOthers: { zIndex: 1 },
});

/** A list cell that covers the others while its row is dragged. The list begins with a heading. */
export const DraggableCell = ({
  index,
  style,
  ...props
}: ComponentProps<typeof ListCell> & { index: number }) => {
  const { drag } = useRowDrag();
  const isAbove = drag?.from === index - 1;
  return <ListCell {...props} style={[style, drag && styles.unclipped, isAbove && styles.aboveOthers]} />;
};

type DraggableRowProps = {
  position: number;
  /** How many rows can be dragged. */
  count: number;
  onMove: (position: number) => void;
  children: (isDragged: boolean) => ReactElement;
};

/** A row that a long press picks up and drags among its neighbours. */
export const DraggableRow = ({ position, count, onMove, children }: DraggableRowProps) => {
  const { drag, setDrag } = useRowDrag();
  const rowHeight = useSharedValue(1);
  const isDragged = drag?.from === position;
  const isHeld = isDragged && !drag.isDropped;

  const dragTo = (distance: number) =>
    dragBy(distance, { from: position, count, rowHeight: rowHeight.get() });
  const gesture = Gesture.Pan()
    .runOnJS(true)
    .enabled(!drag || isHeld)
    .activateAfterLongPress(pickUpDelay)
    .onStart(() => setDrag(dragTo(0)))
    .onUpdate(({ translationY }) => setDrag(dragTo(translationY)))
    .onEnd(({ translationY }, isReleased) => {
      const dropped = drop(dragTo(isReleased ? translationY : 0));
      setDrag(dropped);
      setTimeout(() => {
        setDrag(undefined);
        if (dropped.to !== position) onMove(dropped.to);
      }, glideDuration);
    });

  // The list may unmount the row before the finger is lifted.
  useEffect(() => (isDragged ? () => setDrag(undefined) : undefined), [isDragged, setDrag]);

  return (
    <GestureDetector gesture={gesture} touchAction="pan-y" userSelect="none">
      <Animated.View
        {...clickedInPlace}
        onLayout={({ nativeEvent }) => rowHeight.set(nativeEvent.layout.height)}
        style={[
          { transform: [{ translateY: offsetAt(drag, position) }, { scale: isHeld ? 1.02 : 1 }] },
          drag && !isHeld && glide,
        ]}
      >
        {children(isDragged)}
      </Animated.View>
    </GestureDetector>
  );
};
