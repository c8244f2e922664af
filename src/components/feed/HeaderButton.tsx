import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { avatarDiameter } from '@/components/screen/DrawerAvatar';
import { hitSlop } from '@/components/theme/hitSlop';
import { useTheme } from '@/components/theme/ThemeProvider';

const styles = StyleSheet.create({
  button: { width: avatarDiameter, height: avatarDiameter, alignItems: 'center', justifyContent: 'center' },
  badge: { position: 'absolute', top: -2, right: -2, width: 8, height: 8, borderRadius: 4 },
});

export const HeaderButton = ({
  onPress,
  accessibilityLabel,
  haptics = false,
  badge = false,
  style,
  children,
}: {
  onPress: () => void;
  accessibilityLabel: string;
  haptics?: boolean;
  badge?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}) => {
  const { colors, styles: atoms } = useTheme();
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
      {badge && <View style={[styles.badge, { backgroundColor: colors.textDanger }]} />}
    </Press>
  );
};
