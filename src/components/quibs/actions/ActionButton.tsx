import type { ReactNode } from 'react';
import { type ColorValue, StyleSheet } from 'react-native';
import { Press, type PressProps } from '@/components/buttons/Press';
import { RowText } from '@/components/text/RowText';
import { typeScale } from '@/components/theme/typeScale';
import { Box } from '@/platform/Box';
import { formatShorthandNumber } from '@/utilities/numbers';

/** An icon-only button of the action bar. */
export const IconAction = (props: Omit<PressProps, 'style'>) => (
  <Press hitSlop={0} {...props} style={[styles.button, styles.iconOnly]} />
);

/**
 * A button of the action bar. With counts it has a fixed width, so that a changing count causes no layout
 * shift.
 */
export const ActionButton = ({
  icon,
  count,
  color,
  hideCounts = false,
  ...props
}: Omit<PressProps, 'style'> & {
  icon: ReactNode;
  count: number;
  color: ColorValue;
  hideCounts?: boolean;
}) => {
  if (hideCounts) return <IconAction {...props}>{icon}</IconAction>;
  // The count overlays the button instead of being its child: the button's label would hide it from screen
  // readers.
  return (
    <Box style={[styles.button, styles.withCount]}>
      <Press hitSlop={0} {...props} style={styles.underCount}>
        {icon}
      </Press>
      {count > 0 && (
        <RowText numberOfLines={1} style={[styles.count, { color }]}>
          {formatShorthandNumber(count)}
        </RowText>
      )}
    </Box>
  );
};

const iconSize = 16;
const touchTargetSize = 44;
/** Enough for "999.9K", and for "45.6K" in larger text. */
const slotWidth = 50;
const gap = 4;
/** Covers the gaps between the buttons without overlapping the avatar's badge. */
const gapSlop = { left: 5, right: 7 };

const styles = StyleSheet.create({
  // A full-size touch target; negative margins keep the row as short as its icons.
  button: { flexDirection: 'row', alignItems: 'center', height: touchTargetSize, marginVertical: -2 },
  iconOnly: {
    width: touchTargetSize,
    marginHorizontal: (iconSize - touchTargetSize) / 2,
    justifyContent: 'center',
  },
  withCount: {
    width: gapSlop.left + iconSize + gap + slotWidth + gapSlop.right,
    flexShrink: 1,
    paddingLeft: gapSlop.left,
    marginLeft: -gapSlop.left,
    paddingRight: gapSlop.right,
    marginRight: -gapSlop.right,
  },
  underCount: {
    position: 'absolute',
    inset: 0,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: gapSlop.left,
  },
  count: {
    ...typeScale.sm,
    width: slotWidth,
    marginLeft: iconSize + gap,
    flexShrink: 1,
    pointerEvents: 'none',
  },
});
