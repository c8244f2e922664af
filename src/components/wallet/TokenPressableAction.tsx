/*
 * Provides the touchable wrapper and the round face for small actions in a token row. The wrapper
 * handles presses and animates the scale of whatever it is given as children; the disc only draws,
 * so the two can be nested or used apart.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { Press } from '@/components/buttons/Press';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * The label is required because the children may be nothing but an icon.
 */
type ActionProps = { accessibilityLabel: string; disabled?: boolean; onPress: () => unknown };

/** An action at the end of a token row. It shrinks while it is touched. */
export const TokenPressableAction = ({
  children,
  disabled = false,
  ...props
}: PropsWithChildren<ActionProps>) => {
  // A shared value drives the scale, so the spring runs without rendering the component again.
  // When disabled, the spring's target on touch is 1 and nothing shrinks.
  const scale = useSharedValue(1);
  const scaled = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  return (
    <Press
      {...props}
      disabled={disabled}
      withHaptic
      hitSlop={touchMargin}
      pressedStyle={null}
      onPressIn={() => scale.set(withSpring(disabled ? 1 : 0.9))}
      onPressOut={() => scale.set(withSpring(1))}
    >
      <Animated.View style={[styles.row, disabled && styles.disabled, scaled]}>{children}</Animated.View>
    </Press>
  );
};

/** The round face of an action. */
export const TokenActionDisc = ({
  children,
  isAccented = false,
}: PropsWithChildren<{ isAccented?: boolean }>) => {
  const { colors, atoms } = useTheme();
  // Replaces both the fill and the border colour. A disc without the accent changes only its fill
  // and keeps the border from atoms.
  const accent = { backgroundColor: colors.bgLightPurple, borderColor: colors.borderActionPrimary };
  return (
    <View style={[styles.disc, atoms.border, isAccented ? accent : { backgroundColor: colors.bgMuted }]}>
      {children}
    </View>
  );
};

/**
 * Around a disc 30 wide this makes a touch area of 44 by 44: 7 + 30 + 7.
 */
const touchMargin = { top: 7, right: 7, bottom: 7, left: 7 };

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  disabled: { opacity: 0.5 },
  disc: { width: 30, height: 30, borderRadius: 15, alignItems: 'center', justifyContent: 'center' },
});
