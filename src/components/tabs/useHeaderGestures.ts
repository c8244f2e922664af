/*
 * Turns drags and wheel turns on the header into a requested scroll offset, which the active tab
 * follows. A drag starts from the current offset, and its release becomes a fling, a refresh or
 * nothing. While a finger is down, `isHeld` stops the header from snapping.
 */
import { Platform } from 'react-native';
import { usePanGesture } from 'react-native-gesture-handler';
import { cancelAnimation, useSharedValue, withDecay } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { suppressClick } from '@/platform/suppressClick';
import type { HeaderMotion } from './collapsing';

const refreshDistance = 100;

/** The header lies over the tabs, so gestures that start on it are passed on to the active tab. */
export const useHeaderGestures = ({ scrollY, requestedY, pulls, isHeld }: HeaderMotion) => {
  const startY = useSharedValue(0);

  const pan = usePanGesture({
    activeOffsetY: [-8, 8],
    failOffsetX: [-16, 16],
    onBegin: () => {
      'worklet';
      // A touch stops a fling that is still running.
      cancelAnimation(requestedY);
    },
    onActivate: () => {
      'worklet';
      startY.set(scrollY.get());
      isHeld.set(true);
    },
    onUpdate: ({ translationY }) => {
      'worklet';
      // Dragging down by 80 from an offset of 30 asks for -50; negative values measure the pull to
      // refresh.
      requestedY.set(startY.get() - translationY);
    },
    onDeactivate: ({ velocityY, canceled }) => {
      'worklet';
      isHeld.set(false);
      if (canceled) return;
      scheduleOnRN(suppressClick);
      // Above 0 the scroll flings on, with the velocity negated because content moves against the
      // offset. From 0 down to -99 nothing happens; at -100 a pull is counted.
      const y = requestedY.get();
      if (y > 0) requestedY.set(withDecay({ velocity: -velocityY, clamp: [0, Number.MAX_SAFE_INTEGER] }));
      else if (y <= -refreshDistance) pulls.set(pulls.get() + 1);
    },
  });

  const onWheel = ({ deltaY }: { deltaY: number }) => requestedY.set(scrollY.get() + deltaY);
  const release = () => isHeld.set(false);
  const hold = () => {
    cancelAnimation(requestedY);
    isHeld.set(true);
  };

  // Browsers have a wheel, and their scroll views send no drag events.
  const isBrowser = Platform.OS === 'web';
  const headerProps: object = isBrowser ? { onWheel } : {};
  const pagesProps = isBrowser ? { onTouchStart: hold, onTouchEnd: release, onTouchCancel: release } : {};
  return { pan, headerProps, pagesProps };
};
