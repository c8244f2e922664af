/*
 * Renders a radio group from a list of options and reports presses through onChange. It keeps no
 * selection of its own: the caller's value is compared with each option's, and the mark moves only
 * once a new value is passed in. An undefined value checks no row. The type parameter ties
 * options, value and callback together, so onChange yields the same union of strings or numbers
 * that the options hold.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

type SelectOneOption<Value extends string | number> = {
  /**
   * Also the row's React key, so it must be unique within the list.
   */
  value: Value;
  title: string;
  /**
   * Read out after the title when it isn't empty. It also lets the title wrap, which is otherwise
   * cut at one line.
   */
  subtitle?: string;
};

type SelectOneProps<Value extends string | number> = {
  /**
   * Left out only when undefined; null would still render an empty heading with its margin.
   */
  title?: ReactNode;
  options: readonly SelectOneOption<Value>[];
  /** The selected value; the component is controlled. */
  value: Value | undefined;
  /**
   * Also called for a press on the option that is already selected.
   */
  onChange: (value: Value) => void;
  style?: StyleProp<ViewStyle>;
  hideDividerOnLastOption?: boolean;
};

/**
 * Both states fill the same 24-point box, so the texts beside it don't shift when the selection
 * changes.
 */
const Mark = ({ isChosen }: { isChosen: boolean }) => {
  const { colors } = useTheme();
  return isChosen ? (
    <View style={[styles.mark, { backgroundColor: colors.actionPrimary }]}>
      <Octicons name="check" size={16} color={colors.textLight} />
    </View>
  ) : (
    <View style={[styles.mark, styles.ring, { borderColor: colors.textFaint }]} />
  );
};

/** A single-choice list of options. */
export const SelectOne = <Value extends string | number>({
  title,
  options,
  value,
  onChange,
  style,
  hideDividerOnLastOption = false,
}: SelectOneProps<Value>) => {
  const { atoms } = useTheme();
  // With three options and the flag set, rows 0 and 1 keep their bottom border and row 2 loses it;
  // without the flag each row has one.
  const hasDivider = (index: number) => !(hideDividerOnLastOption && index === options.length - 1);
  return (
    <View role="radiogroup" style={style}>
      {title !== undefined && (
        <Text2 weight="semibold" style={styles.title}>
          {title}
        </Text2>
      )}
      {options.map((option, index) => (
        <Press
          key={option.value}
          accessibilityRole="radio"
          accessibilityLabel={option.subtitle ? `${option.title}, ${option.subtitle}` : option.title}
          aria-checked={option.value === value}
          onPress={() => onChange(option.value)}
          style={[styles.row, hasDivider(index) && atoms.borderB]}
          pressedStyle={atoms.opacity75}
        >
          <View style={styles.texts}>
            <Text2 numberOfLines={option.subtitle ? undefined : 1}>{option.title}</Text2>
            {option.subtitle && (
              <Text2 size="sm" color="muted">
                {option.subtitle}
              </Text2>
            )}
          </View>
          <Mark isChosen={option.value === value} />
        </Press>
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  title: { marginBottom: sizes.s1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, minHeight: 48, paddingVertical: 10 },
  texts: { flex: 1 },
  mark: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
  ring: { borderWidth: 1.5 },
});
