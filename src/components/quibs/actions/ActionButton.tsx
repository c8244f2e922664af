import type { ReactNode } from 'react';
import { type ColorValue, type Insets, StyleSheet, View } from 'react-native';
import { Press, type PressProps } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { formatShorthandNumber } from '@/utilities/numbers';

const slop: Insets = { left: 15, right: 6 };
/** Of the buttons without a count. */
export const actionSlop: Insets = { left: 11, right: 11 };

/** One button of the bar, with its count in a slot that is always as wide, so that no neighbour moves. */
export const ActionButton = ({
  icon,
  count,
  color,
  hideCounts = false,
  ...properties
}: Omit<PressProps, 'style'> & {
  icon: ReactNode;
  count: number;
  color: ColorValue;
  hideCounts?: boolean;
}) => (
  <Press hitSlop={slop} {...properties} style={actionStyles.button}>
    <View style={actionStyles.icon}>{icon}</View>
    {!hideCounts && (
      <View style={styles.slot}>
        {count > 0 && (
          <Text2 size="sm" numberOfLines={1} style={{ color }}>
            {formatShorthandNumber(count)}
          </Text2>
        )}
      </View>
    )}
  </Press>
);

export const actionStyles = StyleSheet.create({
  // As high as a finger needs: the room above and below the icons belongs to them.
  button: { flexDirection: 'row', alignItems: 'center', height: 40 },
  // Some icons are larger than others; the row keeps its measure.
  icon: { width: 16, height: 16, alignItems: 'center', justifyContent: 'center' },
});

const styles = StyleSheet.create({ slot: { width: 35, marginLeft: 4 } });
