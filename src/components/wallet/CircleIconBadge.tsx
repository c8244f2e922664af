import type { ComponentType } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { ColorToken } from '@/components/theme/colors';
import { useTheme } from '@/components/theme/ThemeProvider';

const variants = {
  secondary: { fill: 'bgMuted', icon: 'textMuted' },
  lightPurple: { fill: 'bgLightPurple', icon: 'textLinkFigma' },
  success: { fill: 'bgLightGreen', icon: 'textSuccess' },
  danger: { fill: 'bgLightRed', icon: 'textDanger' },
  warn: { fill: 'bgLightYellow', icon: 'textWarn' },
} satisfies Record<string, { fill: ColorToken; icon: ColorToken }>;

export type CircleIconBadgeProps = {
  Icon: ComponentType<{ size: number; color: string }>;
  /** The diameter in points. */
  size: `${number}`;
  variant: keyof typeof variants;
  style?: StyleProp<ViewStyle>;
};

export const CircleIconBadge = ({ Icon, size, variant, style }: CircleIconBadgeProps) => {
  const { colors } = useTheme();
  const { fill, icon } = variants[variant];
  const diameter = Number.parseInt(size, 10);
  return (
    <View
      style={[styles.circle, { width: diameter, height: diameter, backgroundColor: colors[fill] }, style]}
    >
      <Icon size={diameter / 2} color={colors[icon]} />
    </View>
  );
};

const styles = StyleSheet.create({
  circle: { borderRadius: 9999, alignItems: 'center', justifyContent: 'center' },
});
