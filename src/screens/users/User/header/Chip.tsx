import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { Press, type PressProps } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

const spring = { duration: 200 };

type ChipProps = Pick<PressProps, 'accessibilityLabel' | 'onPress' | 'onLongPress'> & {
  icon: ReactNode;
  text: string;
  textColor?: string;
  style?: StyleProp<ViewStyle>;
};

export const Chip = ({ icon, text, textColor, style, ...pressProps }: ChipProps) => {
  const { colors } = useTheme();
  const scale = useSharedValue(1);
  const scaled = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  return (
    <Press
      {...pressProps}
      style={styles.target}
      pressedStyle={null}
      onPressIn={() => scale.set(withSpring(0.9, spring))}
      onPressOut={() => scale.set(withSpring(1, spring))}
    >
      <Animated.View style={[styles.chip, { backgroundColor: colors.bgElevated }, style, scaled]}>
        {icon}
        <Text2 size="sm" weight="semibold" numberOfLines={1} style={{ color: textColor ?? colors.textMuted }}>
          {text}
        </Text2>
      </Animated.View>
    </Press>
  );
};

export const ChipPlaceholder = () => <View style={styles.target} />;

const styles = StyleSheet.create({
  target: { flexShrink: 1, minHeight: 48, justifyContent: 'center' },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s1,
    minHeight: 30,
    paddingHorizontal: 10,
    borderRadius: 20,
  },
});
