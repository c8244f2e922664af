/*
 * Draws composer actions in two forms: full-width rows with an optional rank, and a small grid of
 * recent ones under a heading. Both put the same Summary inside a Press and hand the whole record
 * to onSelect, so what a tap does is up to the caller.
 */
import { StyleSheet, View } from 'react-native';
import { useDiscoverComposerActions } from '@/api/composer/composerActions';
import type { ComposerActionRecord } from '@/api/records/ComposerAction';
import { Press } from '@/components/buttons/Press';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

type OnSelect = { onSelect: (action: ComposerActionRecord) => void };

/**
 * Returns a fragment, so image and text become direct children of the Press around them. That
 * parent has to lay them out in a row, as the row and tile styles both do.
 */
const Summary = ({ action, imageSize }: { action: ComposerActionRecord; imageSize: number }) => {
  const { colors, atoms } = useTheme();
  return (
    <>
      <SimplerRemoteImage
        uri={action.imageUrl}
        width={imageSize}
        height={imageSize}
        style={[atoms.roundedLg, atoms.border, { backgroundColor: colors.bgMuted }]}
      />
      <View style={atoms.flex1}>
        <Text2 weight="medium" numberOfLines={1}>
          {action.name}
        </Text2>
        <Text2 size="sm" color="muted" numberOfLines={1}>
          {action.description}
        </Text2>
      </View>
    </>
  );
};

export const SectionTitle = ({ title }: { title: string }) => (
  <Text2 accessibilityRole="header" size="lg" weight="medium" style={styles.title}>
    {title}
  </Text2>
);

/**
 * Without a rank there is no badge. The caller numbers from 1 and leaves the rank out while
 * searching.
 */
type ListItemProps = OnSelect & { action: ComposerActionRecord; rank?: number };

export const ComposerActionListItem = ({ action, rank, onSelect }: ListItemProps) => {
  const { colors, atoms } = useTheme();
  // A record without image, name or description gets no row. Ranks come from the position in the
  // caller's list, so if the second action is left out, the badges read #1 and #3.
  if (!action.imageUrl || !action.name || !action.description) return null;
  return (
    <Press hitSlop={0} onPress={() => onSelect(action)} style={[styles.row, atoms.borderB]}>
      <Summary action={action} imageSize={56} />
      {rank !== undefined && (
        <View style={[styles.rank, atoms.rounded, { backgroundColor: colors.bgMuted }]}>
          <Text2 size="xs" color="muted">{`#${rank}`}</Text2>
        </View>
      )}
    </Press>
  );
};

export const RecentActions = ({ onSelect }: OnSelect) => {
  const { flatData } = useDiscoverComposerActions({ list: 'recent' });
  // Covers both loading and an empty list, so the heading doesn't appear without tiles below it.
  if (!flatData?.length) return null;
  return (
    <>
      <SectionTitle title="Recent" />
      <View style={styles.grid}>
        {flatData.slice(0, 4).map(action => (
          <Press key={action.actionUrl} hitSlop={0} onPress={() => onSelect(action)} style={styles.tile}>
            <Summary action={action} imageSize={40} />
          </Press>
        ))}
      </View>
    </>
  );
};

/**
 * Tiles of half the width wrap, so four recent actions make two rows of two. The space between
 * columns is padding inside the tile, because a column gap on the grid would push two tiles past
 * 100% and leave one per row.
 */
const styles = StyleSheet.create({
  title: { marginTop: sizes.s3, marginBottom: sizes.s1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, paddingVertical: sizes.s2 },
  rank: { paddingHorizontal: sizes.s2, paddingVertical: sizes.s1 },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  tile: {
    width: '50%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    paddingVertical: sizes.s2,
    paddingRight: sizes.s2,
  },
});
