import { StyleSheet, View } from 'react-native';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { ChannelRemoteImage } from '@/components/quibs/header/ChannelRemoteImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { formatShorthandNumber } from '@/utilities/numbers';

export const HomeChoice = ({ onPress }: { onPress: () => void }) => {
  const { colors } = useTheme();
  return (
    <Press accessibilityLabel="Home" withHaptic onPress={onPress} style={styles.row}>
      <View style={[styles.home, { backgroundColor: colors.bgMuted }]}>
        <Octicons name="home" size={18} color={colors.textDefault} />
      </View>
      <Text2 weight="medium">Home</Text2>
    </Press>
  );
};

type ChannelChoiceProps = { channel: ChannelRecord; isFirst: boolean; onPress: () => void };

export const ChannelChoice = ({ channel, isFirst, onPress }: ChannelChoiceProps) => {
  const { colors, atoms } = useTheme();
  const canQuib = !!channel.viewerContext?.canQuib;
  return (
    <Press withHaptic disabled={!canQuib} onPress={onPress} style={[styles.row, !isFirst && atoms.borderT]}>
      <View style={[styles.name, !canQuib && styles.dimmed]}>
        <ChannelRemoteImage channelImageUrl={channel.imageUrl} size="composer-selector-large" />
        <Text2 weight="medium" numberOfLines={1} style={atoms.flex1}>
          {channel.key}
        </Text2>
      </View>
      <View style={styles.detail}>
        {canQuib && <Octicons name="people" size={14} color={colors.textMuted} />}
        <Text2 size="sm" color="muted">
          {canQuib ? formatShorthandNumber(channel.followerCount ?? 0) : 'Not available'}
        </Text2>
      </View>
    </Press>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, height: 60, paddingHorizontal: sizes.s4 },
  home: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  name: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  dimmed: { opacity: 0.25 },
  detail: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
});
