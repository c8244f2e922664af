import { type ReactNode, useState } from 'react';
import {
  type GestureResponderEvent,
  type Insets,
  Platform,
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  type ViewStyle,
} from 'react-native';
import { hitSlopSm } from '@/components/theme/hitSlop';
import { Box } from '@/platform/Box';
import { waitingState } from '@/platform/waitingState';
import { useLatest } from '@/utilities/hooks';
import { useHaptics } from './useHaptics';
import type { ControlGuard } from './useTapGuard';

export type PressProps = Omit<PressableProps, 'children' | 'disabled' | 'hitSlop' | 'onPress' | 'style'> & {
  children?: ReactNode;
  hitSlop?: Insets | 0;
  onPress?: () => unknown;
  onDisabledPress?: () => unknown;
  disabled?: boolean;
  loading?: boolean;
  guard?: ControlGuard;
  withHaptic?: boolean;
  style?: StyleProp<ViewStyle>;
  pressedStyle?: StyleProp<ViewStyle>;
};

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });

/** Only short elements get a hit slop; on tall ones it would steal touches from their neighbours. */
const hitSlopFor = (style: StyleProp<ViewStyle>) => {
  const { height = 0, minHeight = height } = StyleSheet.flatten(style) ?? {};
  return Number(minHeight) < 44 ? hitSlopSm : 0;
};

/** Browsers have no hit slop, so an invisible child extends the touch area. */
const TouchMargin = ({ top = 0, right = 0, bottom = 0, left = 0 }: Insets) => (
  <Box style={{ position: 'absolute', top: -top, right: -right, bottom: -bottom, left: -left }} />
);

type Handlers = Pick<PressableProps, 'onPressIn' | 'onLongPress'> & { press: () => void };

/**
 * Stable handlers that call the latest ones. A recycled row gets all-new handlers, which would re-render
 * buttons that look the same.
 */
const useStableHandlers = (handlers: Handlers) => {
  const latest = useLatest(handlers);
  const [stableHandlers] = useState(() => ({
    press: () => latest.current.press(),
    pressIn: (event: GestureResponderEvent) => latest.current.onPressIn?.(event),
    longPress: (event: GestureResponderEvent) => latest.current.onLongPress?.(event),
  }));
  return stableHandlers;
};

/** The base of all buttons. A disabled one still captures the touch, or the row beneath would open. */
export const Press = ({
  onPress,
  onPressIn,
  onLongPress,
  onDisabledPress,
  disabled = false,
  loading = false,
  guard,
  withHaptic = false,
  style,
  pressedStyle = styles.pressed,
  hitSlop = hitSlopFor(style),
  children,
  ...props
}: PressProps) => {
  const { triggerImpactAsync } = useHaptics();
  const isInert = disabled || loading;
  // Don't mark it disabled if it has `onDisabledPress`: screen readers would block the press.
  const isOff = isInert && (loading || !onDisabledPress);
  // Browsers use a different prop. A loading button stays enabled there, or it would lose focus.
  const browserState = Platform.OS === 'web' && { accessibilityDisabled: isOff && !loading };
  const press = () => {
    if (loading) return;
    if (disabled) {
      onDisabledPress?.();
      return;
    }
    if (guard && !guard.accepts()) return;
    if (withHaptic) void triggerImpactAsync();
    onPress?.();
  };
  const stableHandlers = useStableHandlers({ press, onPressIn, onLongPress });
  const content = (
    <>
      {Platform.OS === 'web' && hitSlop !== 0 && <TouchMargin {...hitSlop} />}
      {children}
    </>
  );
  return (
    <Pressable
      accessibilityRole="button"
      aria-disabled={isOff}
      aria-busy={loading}
      hitSlop={hitSlop}
      {...browserState}
      {...props}
      {...(guard && (loading || !isOff) && waitingState(loading || !guard.isOpen))}
      onPress={stableHandlers.press}
      onPressIn={onPressIn && stableHandlers.pressIn}
      onLongPress={onLongPress && stableHandlers.longPress}
      style={({ pressed }) => [style, pressed && !isInert && guard?.isOpen !== false && pressedStyle]}
    >
      {content}
    </Pressable>
  );
};
