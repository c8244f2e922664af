/*
 * Draws a header button as a 44 by 44 touch target with an icon centred in it, in the theme's
 * header tint unless a colour is given.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { useTheme } from '@/components/theme/ThemeProvider';

const styles = StyleSheet.create({
  target: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.25 },
});

export const HeaderIcon = ({
  name,
  label,
  onPress,
  isDisabled = false,
  size = 24,
  color,
  style,
}: {
  name: string;
  label: string;
  onPress: () => void;
  isDisabled?: boolean;
  size?: number;
  color?: string;
  style?: StyleProp<ViewStyle>;
}) => {
  const { colors } = useTheme();
  // The disabled style comes last, so its opacity wins over one in the caller's style.
  return (
    <Press
      accessibilityLabel={label}
      onPress={onPress}
      disabled={isDisabled}
      style={[styles.target, style, isDisabled && styles.disabled]}
    >
      <Ionicons name={name} size={size} color={color ?? colors.navHeaderTint} />
    </Press>
  );
};
