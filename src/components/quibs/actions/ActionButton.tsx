import type { ReactNode } from 'react';
import { type ColorValue, type Insets, StyleSheet } from 'react-native';
import { Press, type PressProps } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { formatShorthandNumber } from '@/utilities/numbers';

const slop: Insets = { left: 15, right: 6 };

/** Of the buttons without a count. */
export const actionSlop: Insets = { left: 11, right: 11 };

/** One button of the bar. With counts it is always as wide, so that no neighbour moves when one changes. */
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
  <Press hitSlop={slop} {...properties} style={[actionStyles.button, !hideCounts && styles.withCount]}>
    {icon}
    {!hideCounts && count > 0 && (
      <Text2 size="sm" numberOfLines={1} style={[styles.count, { color }]}>
        {formatShorthandNumber(count)}
      </Text2>
    )}
  </Press>
);

export const actionStyles = StyleSheet.create({
  // As high as a finger needs: the room above and below the icons belongs to them.
  button: { flexDirection: 'row', alignItems: 'center', height: 40 },
});

const iconSize = 16;
const slotWidth = 35;
const gap = 4;

const styles = StyleSheet.create({
  withCount: { width: iconSize + gap + slotWidth },
  count: { width: slotWidth, marginLeft: gap },
});
