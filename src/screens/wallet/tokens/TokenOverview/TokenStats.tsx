import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import type { TokenInfo } from '@/api/records/TokenInfo';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { statRows, statTiles } from '../figures';

export const TokenStatsTiles = ({ token }: { token: TokenInfo }) => {
  const { colors } = useTheme();
  return (
    <View style={own.tiles}>
      {statTiles(token).map(({ label, value = '-', color }) => (
        <View key={label} accessible style={[own.tile, { backgroundColor: colors.bgFaint }]}>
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

const StatRow = ({ label, children }: PropsWithChildren<{ label: string }>) => {
  const { colors } = useTheme();
  return (
    <View style={[own.row, { borderColor: colors.bgAppStart }]}>
      <Text2 weight="medium" color="muted">
        {label}
      </Text2>
      {children}
    </View>
  );
};

/** The long form of the tiles. */
export const TokenStatsList = ({ token }: { token: TokenInfo }) => {
  const { colors } = useTheme();
  const push = usePush();
  const creator = token.creator?.user;
  return (
    <View style={[own.list, { backgroundColor: colors.bgFaint }]}>
      {statRows(token).map(({ label, value, color }) => (
        <StatRow key={label} label={label}>
          <Text2 weight="medium" color={color}>
            {value}
          </Text2>
        </StatRow>
      ))}
      {!!creator?.username && (
        <StatRow label="Creator">
          <Press
            accessibilityRole="link"
            style={own.creator}
            onPress={() => push('User', { username: creator.username, zun: creator.zun })}
          >
            <Avatar pfpUrl={creator.pfp?.url} diameter={20} />
            <Text2 weight="medium">{creator.username}</Text2>
          </Press>
        </StatRow>
      )}
    </View>
  );
};

const own = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: sizes.s2 },
  tile: { flexGrow: 1, flexShrink: 1, alignItems: 'center', padding: 6, borderRadius: 16 },
  list: { marginHorizontal: sizes.s4, borderRadius: 16, overflow: 'hidden' },
  row: { flexDirection: 'row', justifyContent: 'space-between', padding: sizes.s3, borderBottomWidth: 1 },
  creator: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
});
