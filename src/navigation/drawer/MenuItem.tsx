/*
 * Draws one link of the drawer's menu, an icon and a label in a single pressable row, and leaves
 * the action to its caller.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * The fixed icon width makes the labels start at the same place, although the menu's icons are 21
 * to 23 wide.
 */
const styles = StyleSheet.create({
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s4,
    minHeight: 46,
    paddingHorizontal: sizes.s4,
  },
  icon: { width: 24, alignItems: 'center' },
});

export const MenuItem = ({
  icon,
  label,
  onPress,
}: {
  icon: ReactNode;
  label: string;
  onPress: () => void;
}) => {
  const { colors } = useTheme();
  return (
    <Press
      onPress={onPress}
      accessibilityLabel={label}
      style={styles.item}
      pressedStyle={{ backgroundColor: colors.bgHover }}
    >
      <View style={styles.icon}>{icon}</View>
      <Text2 size="lg" weight="medium">
        {label}
      </Text2>
    </Press>
  );
};
