import { Pressable, type PressableProps, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { hitSlopSm } from '@/components/theme/hitSlop';
import { useHaptics } from './useHaptics';

export type PressProps = Omit<PressableProps, 'disabled' | 'onPress' | 'style'> & {
  onPress?: () => unknown;
  onDisabledPress?: () => unknown;
  disabled?: boolean;
  loading?: boolean;
  withHaptic?: boolean;
  style?: StyleProp<ViewStyle>;
  pressedStyle?: StyleProp<ViewStyle>;
};

const styles = StyleSheet.create({ pressed: { opacity: 0.6 } });

/** What buttons have in common. A disabled one still takes the touch, or the row beneath would open. */
export const Press = ({
  onPress,
  onDisabledPress,
  disabled = false,
  loading = false,
  withHaptic = false,
  style,
  pressedStyle = styles.pressed,
  ...properties
}: PressProps) => {
  const { triggerImpactAsync } = useHaptics();
  const isInert = disabled || loading;
  // A dimmed button that answers its press is no disabled one to a screen reader, which would hold the press back.
  const isOff = isInert && (loading || !onDisabledPress);
  const press = () => {
    if (loading) return;
    if (disabled) {
      onDisabledPress?.();
      return;
    }
    if (withHaptic) void triggerImpactAsync();
    onPress?.();
  };
  return (
    <Pressable
      accessibilityRole="button"
      aria-disabled={isOff}
      aria-busy={loading}
      hitSlop={hitSlopSm}
      {...properties}
      onPress={press}
      style={({ pressed }) => [style, pressed && !isInert && pressedStyle]}
    />
  );
};
