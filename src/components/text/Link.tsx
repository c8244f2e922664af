/*
 * A line of text that acts as a link, in the link colour or, as `secondary`, in the default text
 * colour. Disabling it also fades it to half opacity.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { useTheme } from '@/components/theme/ThemeProvider';
import { typeScale } from '@/components/theme/typeScale';
import { Text } from './Text';

export const Link = ({
  title,
  children = title,
  onPress,
  size = 'base',
  variant = 'primary',
  disabled = false,
}: {
  title?: string;
  /**
   * Takes the place of `title`, which is only the default content.
   */
  children?: ReactNode;
  onPress?: () => unknown;
  size?: 'sm' | 'base' | 'lg';
  variant?: 'primary' | 'secondary';
  disabled?: boolean;
}) => {
  const { colors } = useTheme();
  const color = variant === 'primary' ? colors.textLink : colors.textDefault;
  return (
    <Press
      accessibilityRole="link"
      onPress={onPress}
      disabled={disabled}
      style={[styles.link, disabled && styles.disabled]}
    >
      <Text style={[typeScale[size], styles.text, { color }]}>{children}</Text>
    </Press>
  );
};

/**
 * `flex-start` keeps a column from stretching the pressable area beyond the text.
 */
const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start' },
  text: { fontWeight: '500' },
  disabled: { opacity: 0.5 },
});
