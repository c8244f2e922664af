import type { ComponentType } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import type { ColorToken } from '@/components/theme/colors';
import { hitSlop } from '@/components/theme/hitSlop';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Press } from './Press';
import { usePressScale } from './usePressScale';

type Appearance = { icon: ColorToken; fill?: ColorToken; border: ColorToken };

const variants = {
  primary: { icon: 'textLight', fill: 'actionPrimary', border: 'actionPrimary' },
  secondary: { icon: 'textDefault', fill: 'actionSecondary', border: 'actionSecondary' },
  tertiary: { icon: 'textDefault', border: 'borderDefault' },
  quaternary: { icon: 'textLinkFigma', fill: 'actionQuaternary', border: 'actionQuaternary' },
} satisfies Record<string, Appearance>;

export type IconButtonProps = {
  Icon: ComponentType<{ size?: number; color: string }>;
  /** The diameter in points. */
  size: `${number}`;
  onPress: () => unknown;
  accessibilityLabel: string;
  variant?: keyof typeof variants;
  haptics?: boolean;
};

export const IconButton = ({ Icon, size, variant = 'primary', haptics, ...props }: IconButtonProps) => {
  const { colors } = useTheme();
  const { icon, fill, border }: Appearance = variants[variant];
  const diameter = Number.parseInt(size, 10);
  const { scaled, pressProps } = usePressScale(0.9);
  return (
    <Press {...props} {...pressProps} withHaptic={haptics} hitSlop={hitSlop}>
      <Animated.View
        style={[
          styles.circle,
          { width: diameter, height: diameter, borderRadius: diameter / 2 },
          { backgroundColor: fill && colors[fill], borderColor: colors[border] },
          scaled,
        ]}
      >
        <Icon size={size === '32' ? 16 : undefined} color={colors[icon]} />
      </Animated.View>
    </Press>
  );
};

const styles = StyleSheet.create({
  circle: { borderWidth: 1, alignItems: 'center', justifyContent: 'center' },
});
