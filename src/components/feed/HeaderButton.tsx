import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { avatarDiameter } from '@/components/screen/DrawerAvatar';
import { hitSlop } from '@/components/theme/hitSlop';
import { useTheme } from '@/components/theme/ThemeProvider';

const styles = StyleSheet.create({
  button: { width: avatarDiameter, height: avatarDiameter, alignItems: 'center', justifyContent: 'center' },
});

export const HeaderButton = ({
  onPress,
  accessibilityLabel,
  haptics = false,
  style,
  children,
}: {
  onPress: () => void;
  accessibilityLabel: string;
  haptics?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}) => {
  const { colors, atoms } = useTheme();
  return (
    <Press
      accessibilityLabel={accessibilityLabel}
      onPress={onPress}
      withHaptic={haptics}
      hitSlop={hitSlop}
      style={[styles.button, atoms.rounded, atoms.border, style]}
      pressedStyle={{ backgroundColor: colors.bgFaint }}
    >
      {children}
    </Press>
  );
};
