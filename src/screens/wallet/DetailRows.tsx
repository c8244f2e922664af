/*
 * Renders a panel of rows with a label on the left and a value on the right. Callers describe the
 * rows as data, and a label becomes pressable when its row has an explanation to open.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

export type DetailRow = {
  /**
   * Also serves as the React key, so labels must be unique within one panel.
   */
  label: string;
  /**
   * Missing or empty text renders no text element at all; whatever is in before still shows.
   */
  text?: string;
  /** Wraps the text instead of cutting it. */
  isWhole?: boolean;
  /**
   * Placed directly ahead of the text, inside the same value area, which takes at most 70% of the
   * row.
   */
  before?: ReactNode;
  onExplain?: () => void;
};

/**
 * Without onExplain the label is plain text, so screen readers don't announce a button that does
 * nothing. With it, the text and info icon form a single press target.
 */
const Label = ({ label, onExplain }: DetailRow) => {
  const { colors } = useTheme();
  const name = <Text2 color="muted">{label}</Text2>;
  if (!onExplain) return name;
  return (
    <Press
      withHaptic
      accessibilityLabel={`About ${label.toLowerCase()}`}
      hitSlop={hitSlop}
      style={styles.label}
      onPress={onExplain}
    >
      {name}
      <Octicons name="info" size={12} color={colors.textMuted} />
    </Press>
  );
};

/** A rounded panel of labelled values. */
export const DetailRows = ({ rows }: { rows: DetailRow[] }) => {
  const { colors } = useTheme();
  return (
    <View style={styles.panel}>
      {rows.map(({ label, text, isWhole, before, onExplain }) => (
        <View key={label} style={[styles.row, { backgroundColor: colors.bgElevated }]}>
          <Label label={label} onExplain={onExplain} />
          <View style={styles.value}>
            {before}
            {!!text && (
              <Text2
                size={isWhole ? 'sm' : 'base'}
                weight="medium"
                align={isWhole ? 'right' : undefined}
                numberOfLines={isWhole ? undefined : 1}
                style={styles.text}
              >
                {text}
              </Text2>
            )}
          </View>
        </View>
      ))}
    </View>
  );
};

/**
 * The 1-point gap lets the background behind the panel show as a divider between rows, and the
 * hidden overflow clips the rows' square corners to the panel's rounding.
 */
const styles = StyleSheet.create({
  panel: { borderRadius: 12, overflow: 'hidden', gap: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: sizes.s2,
    minHeight: 46,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s2,
  },
  label: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  value: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1, maxWidth: '70%', flexShrink: 1 },
  // In a browser, a long word is only wrapped where it may become narrower than itself.
  text: { flexShrink: 1, minWidth: 0 },
});
