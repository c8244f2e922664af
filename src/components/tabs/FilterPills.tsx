import { StyleSheet, View } from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { Pill } from './PillTab';

type FilterPillsProps<Id> = {
  pills: readonly { id: Id; label: string }[];
  activePillId: Id;
  /** Also called when the active pill is pressed. */
  onActivePillChange: (change: { pillId: Id }) => void;
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, minHeight: 36 },
});

/** Doesn't scroll; put a long row in a horizontal scroll view. */
export const FilterPills = <Id extends string>({
  pills,
  activePillId,
  onActivePillChange,
}: FilterPillsProps<Id>) => (
  <View accessibilityRole="tablist" style={styles.row}>
    <ClearOfToasts />
    {pills.map(({ id, label }) => (
      <Pill
        key={id}
        name={label}
        isActive={id === activePillId}
        onPress={() => onActivePillChange({ pillId: id })}
      />
    ))}
  </View>
);
