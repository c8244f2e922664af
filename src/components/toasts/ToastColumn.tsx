import { type PropsWithChildren, useEffect, useEffectEvent, useRef } from 'react';
import { type HostInstance, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSharedValue, withTiming } from 'react-native-reanimated';
import { sizes } from '@/components/theme/sizes';
import { getClearAreas } from './ClearOfToasts';
import { stepAside } from './stepAside';
import { ToastShift } from './ToastMotion';

/** Bars, fields and sheets move with keyboards, texts and screens: looking again is simpler than being told. */
const interval = 200;

type ToastColumnProps = PropsWithChildren<{
  placement: 'top' | 'bottom';
  /** The distance from that edge while nothing is in the way. */
  offset: number;
  isEmpty: boolean;
}>;

/** The toasts at one edge of the screen. They keep out of the way of what people want to press. */
export const ToastColumn = ({ placement, offset, isEmpty, children }: ToastColumnProps) => {
  const place = useRef<HostInstance>(null);
  const window = useWindowDimensions();
  const limit = placement === 'top' ? window.height - margin : margin;
  const y = useSharedValue(0);

  const move = useEffectEvent((duration: number) => {
    const toasts = place.current?.getBoundingClientRect();
    if (!toasts?.height) return;
    y.set(withTiming(stepAside(placement, toasts, getClearAreas(), limit), { duration }));
  });
  useEffect(() => {
    if (isEmpty) return;
    // By the next frame, a sheet that closes with the toast has said so.
    const frame = requestAnimationFrame(() => move(0));
    const timer = setInterval(() => move(150), interval);
    return () => {
      cancelAnimationFrame(frame);
      clearInterval(timer);
    };
  }, [isEmpty]);

  return (
    <View style={[styles.column, { [placement]: offset }]}>
      <View ref={place} style={styles.toasts}>
        <ToastShift value={y}>{children}</ToastShift>
      </View>
    </View>
  );
};

/** Room for a status bar, and for a phone's navigation bar. */
const margin = sizes.s12;

const styles = StyleSheet.create({
  column: {
    position: 'absolute',
    left: sizes.s4,
    right: sizes.s4,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  toasts: {
    // A browser lays out a toast that fades away in the next positioned view. This one has no width without toasts.
    position: 'static',
    maxWidth: '100%',
    alignItems: 'center',
    gap: sizes.s2,
    pointerEvents: 'box-none',
  },
});
