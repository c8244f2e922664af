/*
 * Draws a pressable menu row: an optional icon, a title with an optional subtitle, and an arrow or
 * spinner at the end. The texts take up the remaining width, which pushes the arrow to the edge.
 * Screen readers get the name and subtitle as one label.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

type MenuItemProps = {
  name: string;
  icon?: ReactNode;
  /**
   * The icon is centred in this width, so rows that share it have their texts aligned even if
   * their icons differ. Without an icon no room is kept.
   */
  iconWidth?: number;
  /**
   * An empty string counts as none, both in the row and in the label.
   */
  subtitle?: string;
  /**
   * False hides the spinner as well, so `isLoading` then shows nothing.
   */
  showArrow?: boolean;
  /** Shows a spinner in place of the arrow. */
  isLoading?: boolean;
  /**
   * Leaves out the border that separates this row from the next.
   */
  isLastItem?: boolean;
  /**
   * Tightens the row's padding and the gap between the texts; the text size is set separately by
   * `textSize`.
   */
  slimPadding?: boolean;
  textSize?: 'default' | 'base';
  onPress?: () => unknown;
};

/** A row of a menu screen. */
export const MenuItem = ({
  name,
  icon,
  iconWidth = 24,
  subtitle,
  showArrow = true,
  isLoading = false,
  isLastItem = false,
  slimPadding = false,
  textSize = 'default',
  onPress,
}: MenuItemProps) => {
  const { colors, atoms } = useTheme();
  return (
    <Press
      accessibilityLabel={subtitle ? `${name}, ${subtitle}` : name}
      onPress={onPress}
      hitSlop={0}
      style={[styles.row, slimPadding && styles.slimRow, !isLastItem && atoms.borderB]}
      pressedStyle={styles.pressed}
    >
      {!!icon && <View style={[styles.icon, { width: iconWidth }]}>{icon}</View>}
      <View style={[styles.texts, slimPadding && styles.slimTexts]}>
        <Text2 size={textSize === 'default' ? 'lg' : 'base'} numberOfLines={1}>
          {name}
        </Text2>
        {!!subtitle && (
          <Text2 size="sm" color="faint">
            {subtitle}
          </Text2>
        )}
      </View>
      {showArrow && isLoading && <LoadingIndicator size="small" />}
      {showArrow && !isLoading && <Ionicons name="chevron-forward" size={24} color={colors.textDefault} />}
    </Press>
  );
};

/**
 * In React Native `paddingHorizontal` and `paddingVertical` take precedence over `padding`, so
 * `slimRow` can be laid over `row`.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, padding: sizes.s4 },
  slimRow: { paddingHorizontal: 14, paddingVertical: 10 },
  pressed: { opacity: 0.5 },
  icon: { alignItems: 'center' },
  // As high as the arrow, so that rows without one match.
  texts: { flex: 1, gap: sizes.s1, minHeight: 26, justifyContent: 'center' },
  slimTexts: { gap: 2 },
});
