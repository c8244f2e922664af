/*
 * Lays out a form row that holds no input: the label sits in a column of fixed width, and the rest
 * shows text or the caller's children.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

type StaticFormFieldProps = PropsWithChildren<{
  label: string;
  /**
   * An empty string counts as no value, so the placeholder appears in the muted color.
   */
  value?: string;
  placeholder?: string;
  /**
   * Rows stacked in one form need the same width for their values to line up.
   */
  labelWidth?: number;
  numberOfLines?: number;
  onPress: () => unknown;
}>;

/** A row with a label and its current value, or `children` in its place; a press anywhere on it opens the editor. */
export const StaticFormField = ({
  label,
  value,
  placeholder,
  labelWidth = 80,
  numberOfLines = 1,
  onPress,
  children,
}: StaticFormFieldProps) => {
  const { atoms } = useTheme();
  // Null or undefined children bring the text back, while false counts as given and leaves the
  // cell blank.
  return (
    <Press onPress={onPress} style={styles.row}>
      <Text2 color="muted" style={[styles.cell, { width: labelWidth }]}>
        {label}
      </Text2>
      <View style={[styles.cell, atoms.flex1, atoms.borderB]}>
        {children ?? (
          <Text2 color={value ? 'default' : 'muted'} numberOfLines={numberOfLines}>
            {value || placeholder}
          </Text2>
        )}
      </View>
    </Press>
  );
};

/**
 * Both cells share a minimum height and padding, so their first lines align while a longer value
 * grows downwards.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start', minHeight: 44 },
  cell: { minHeight: 44, paddingVertical: sizes.s3 },
});
