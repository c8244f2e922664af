import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

export type DetailRow = { label: string; text?: string; before?: ReactNode };

/** A rounded panel of labelled values. */
export const DetailRows = ({ rows }: { rows: DetailRow[] }) => {
  const { colors } = useTheme();
  return (
    <View style={styles.panel}>
      {rows.map(({ label, text, before }) => (
        <View key={label} style={[styles.row, { backgroundColor: colors.bgElevated }]}>
          <Text2 color="muted">{label}</Text2>
          <View style={styles.value}>
            {before}
            {!!text && (
              <Text2 weight="medium" numberOfLines={1} style={styles.text}>
                {text}
              </Text2>
            )}
          </View>
        </View>
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  panel: { borderRadius: 12, overflow: 'hidden', gap: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: sizes.s2,
    minHeight: 46,
    paddingHorizontal: sizes.s4,
  },
  value: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1, maxWidth: '70%', flexShrink: 1 },
  text: { flexShrink: 1 },
});
