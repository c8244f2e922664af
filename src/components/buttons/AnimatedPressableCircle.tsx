import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { useTheme } from '@/components/theme/ThemeProvider';

const diameter = 56;
const spring = { duration: 200 };

const styles = StyleSheet.create({
  circle: { width: diameter, height: diameter, borderRadius: diameter / 2 },
  press: { flex: 1, borderRadius: diameter / 2, alignItems: 'center', justifyContent: 'center' },
});

/** A round floating button that shrinks slightly when pressed. */
export const AnimatedPressableCircle = ({
  onPress,
  onPressIn,
  accessibilityLabel,
  children,
}: {
  onPress: () => void;
  onPressIn?: () => void;
  accessibilityLabel: string;
  children: ReactNode;
}) => {
  const { colors, atoms } = useTheme();
  const scale = useSharedValue(1);
  const scaled = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  return (
    <Animated.View
      style={[styles.circle, atoms.shadowHeavy, { backgroundColor: colors.actionPrimary }, scaled]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={accessibilityLabel}
        onPress={onPress}
        onPressIn={() => {
          scale.set(withSpring(0.9, spring));
          onPressIn?.();
        }}
        onPressOut={() => scale.set(withSpring(1, spring))}
        style={styles.press}
      >
        {children}
      </Pressable>
    </Animated.View>
  );
};
