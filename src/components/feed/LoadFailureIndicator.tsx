import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Button } from '@/components/buttons/Button';
import { NoConnectionIcon } from '@/components/glyphs/drawings';
import { useRetryWhenBackOnline } from '@/components/screen/useRetryWhenBackOnline';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, width: '100%', padding: sizes.s4 },
  badge: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1 },
});

/** Shown in place of list content that failed to load. */
export const LoadFailureIndicator = ({
  retry,
  style,
}: {
  retry: () => unknown;
  style?: StyleProp<ViewStyle>;
}) => {
  const { colors } = useTheme();
  useRetryWhenBackOnline(retry);
  return (
    <View style={[styles.row, style]}>
      <View style={[styles.badge, { backgroundColor: colors.bgMuted }]}>
        <NoConnectionIcon />
      </View>
      <View style={styles.texts}>
        <Text2 weight="bold">Unstable connection</Text2>
        <Text2 size="sm" color="faint">
          Check your connection and try again.
        </Text2>
      </View>
      <Button title="Retry" size="sm" variant="inverted" fontWeight="bold" onPress={retry} />
    </View>
  );
};
