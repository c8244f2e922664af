import { StyleSheet, View } from 'react-native';
import type { TokenInfo } from '@/api/records/TokenInfo';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { statTiles } from '../figures';

export const TokenStatsTiles = ({ token }: { token: TokenInfo }) => {
  const { colors } = useTheme();
  return (
    <View style={styles.tiles}>
      {statTiles(token).map(({ label, value = '-', color }) => (
        <View key={label} accessible style={[styles.tile, { backgroundColor: colors.bgFaint }]}>
          <Text2 size="xs" weight="medium" color="muted" numberOfLines={1}>
            {label}
          </Text2>
          <Text2 size="sm" weight="medium" color={color} numberOfLines={1}>
            {value}
          </Text2>
        </View>
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: sizes.s2 },
  tile: { flexGrow: 1, flexShrink: 1, alignItems: 'center', padding: 6, borderRadius: 16 },
});
