/*
 * Shows how much storage an account rents and how much of it is used for each kind of content.
 * Given an offering, the same view becomes a preview: its units and limits are added to the rented
 * amounts, while use stays as it is. Missing records count as zero.
 */
import { StyleSheet, View } from 'react-native';
import type { RentStorageOffering, StorageCapacityRecord, StorageUtilization } from '@/api/records/Storage';
import { Divider } from '@/components/glyphs/Divider';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { formatShorthandNumber } from '@/utilities/numbers';

/**
 * The first entry is the key in both the utilization and the offering's limits, the second its
 * label. Their order is the order of the rows.
 */
const kinds = [
  ['quibs', 'Quibs'],
  ['reactions', 'Reactions'],
  ['links', 'Follows'],
] as const;

export const formatUnits = (units: number) => `${units} ${units === 1 ? 'unit' : 'units'}`;

/**
 * Being exactly at capacity is not over it: 1000 of 1000 shows a full bar, and 1200 of 1000 shows
 * 200 over capacity instead of a bar.
 */
const StorageCapacity = ({ used, rented }: StorageCapacityRecord) => {
  const { colors } = useTheme();
  if (used > rented)
    return <Text2 color="danger">{formatShorthandNumber(used - rented)} over capacity</Text2>;
  // With nothing rented and nothing used, 0 / 0 would give NaN and an invalid width, so the bar is
  // empty.
  const percent = rented ? (100 * used) / rented : 0;
  return (
    <View style={styles.capacity}>
      <Text2>
        {formatShorthandNumber(used)} <Text2 color="muted">of {formatShorthandNumber(rented)}</Text2>
      </Text2>
      <View style={[styles.bar, { backgroundColor: colors.borderDefault }]}>
        <View style={[styles.filled, { width: `${percent}%`, backgroundColor: colors.actionPrimary }]} />
      </View>
    </View>
  );
};

/** The account's units and their use; with `added`, as they would be after renting that offering. */
export const StorageUsage = ({
  utilization,
  added,
}: {
  utilization: StorageUtilization;
  /**
   * An offering can lift a kind out of excess: 1200 used of 1000 is 200 over, but with a limit of
   * 500 added it is 1200 of 1500, an 80% bar.
   */
  added?: RentStorageOffering;
}) => (
  <View>
    <View style={styles.row}>
      <Text2 color="muted">{added ? 'You will have' : 'You have'}</Text2>
      <Text2 weight="semibold">{formatUnits((utilization.rentedUnits ?? 0) + (added?.units ?? 0))}</Text2>
    </View>
    <Divider />
    <Text2 color="muted">{added ? 'Preview usage' : 'Capacity'}</Text2>
    {kinds.map(([kind, label]) => (
      <View key={kind} style={[styles.row, styles.kind]}>
        <Text2 weight="semibold">{label}</Text2>
        <StorageCapacity
          used={utilization[kind]?.used ?? 0}
          rented={(utilization[kind]?.rented ?? 0) + (added?.limits[kind] ?? 0)}
        />
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  kind: { marginTop: sizes.s4 },
  capacity: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  bar: { width: 64, height: 8, borderRadius: 4, overflow: 'hidden' },
  filled: { height: '100%' },
});
