/*
 * Renders a controlled text field with a row below it that holds suggestion chips and a character
 * count. The component keeps no text of its own: typing goes through the field's props, a chip
 * reports its memo to the caller, and both show up once the caller passes a new `value`.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { BottomSheetTextInput } from '@/components/fields/BottomSheetTextInput';
import type { FieldProps } from '@/components/fields/Field';
import { NestedScrollView } from '@/components/layout/NestedScrollView';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/**
 * `value` and `maxLength` are required because the counter reads both. The suggestions must differ
 * from each other, as each is the React key of its chip.
 */
type Props = FieldProps & {
  value: string;
  maxLength: number;
  /** Suggestions, shown as chips under the input. */
  quickSelectMemos: string[];
  onQuickMemoSelect: (selection: { memo: string }) => void;
};

/**
 * The counter uses `length`, which counts UTF-16 units: 'Thank you! 🔥' is 11 + 2, so it shows 13
 * of the maximum.
 */
export const BottomSheetTextInputWithCounter = ({ quickSelectMemos, onQuickMemoSelect, ...input }: Props) => {
  // The gradient appends `00` to `bgSheet` for its transparent end, so that color has to be a
  // six-digit hex value.
  const { colors } = useTheme();
  return (
    <View>
      <BottomSheetTextInput {...input} />
      <View style={styles.below}>
        <View style={styles.strip}>
          <NestedScrollView
            horizontal
            keyboardShouldPersistTaps="always"
            showsHorizontalScrollIndicator={false}
            contentContainerStyle={styles.chips}
          >
            {quickSelectMemos.map(memo => (
              <Press
                key={memo}
                onPress={() => onQuickMemoSelect({ memo })}
                style={[styles.chip, { backgroundColor: colors.bgMuted }]}
              >
                <Text2 size="sm">{memo}</Text2>
              </Press>
            ))}
          </NestedScrollView>
          <LinearGradient
            colors={[`${colors.bgSheet}00`, colors.bgSheet]}
            start={[0, 0]}
            end={[1, 0]}
            style={styles.fade}
          />
        </View>
        <Text2 size="sm" color="faint">{`${input.value.length}/${input.maxLength}`}</Text2>
      </View>
    </View>
  );
};

/**
 * The strip keeps its height without chips, so the row doesn't jump when they go. The padding
 * after the last chip equals the width of the fade, so that chip can be scrolled clear of it.
 */
const styles = StyleSheet.create({
  below: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  strip: { flex: 1, height: 48 },
  chips: { alignItems: 'center', gap: sizes.s2, paddingRight: sizes.s6 },
  chip: { height: 32, justifyContent: 'center', paddingHorizontal: sizes.s3, borderRadius: 16 },
  fade: { position: 'absolute', top: 0, right: 0, bottom: 0, width: sizes.s6, pointerEvents: 'none' },
});
