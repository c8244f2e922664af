/*
 * Draws a checkbox as one pressable row and keeps no state: the caller owns the value and must
 * change it in onPress. The whole row is exposed to accessibility as a single checkbox named by
 * its label.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A box and its label; a press on either counts. */
export const Checkbox = ({
  label,
  value,
  onPress,
}: {
  label: string;
  value: boolean;
  onPress: () => void;
}) => {
  const { atoms } = useTheme();
  return (
    <Press
      accessibilityRole="checkbox"
      accessibilityLabel={label}
      aria-checked={value}
      onPress={onPress}
      style={styles.row}
    >
      <View style={[styles.box, atoms.border, atoms.roundedSm]}>
        {value && <Octicons name="check" size={22} />}
      </View>
      <Text2 style={atoms.flex1}>{label}</Text2>
    </Press>
  );
};

/**
 * The box keeps its 24 by 24 size with or without the check, so the label doesn't shift when the
 * value changes.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, minHeight: 44 },
  box: { width: 24, height: 24, alignItems: 'center', justifyContent: 'center' },
});
