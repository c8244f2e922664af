/*
 * Shows a quib's counts as a wrapping line of items with dots between them. planDetails turns the
 * raw numbers into items without touching the UI, and the component maps each item's leadsTo to a
 * function that pushes the matching screen. Items without a target are plain text.
 */
import { type Insets, StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { formatShorthandNumber } from '@/utilities/numbers';

type QuibCounts = {
  reactionCount: number;
  requibCount: number;
  quoteCount: number;
  zintsTipped: number;
  viewCount?: number;
};

/**
 * The count is already formatted for display. leadsTo must be a key of the open map in
 * QuibDetails.
 */
export type DetailsItem = { count: string; label: string; leadsTo?: 'requibs' | 'quotes' | 'likes' };

/**
 * Returns a list so that a zero count spreads to nothing: 0 gives no item, 1 gives "like" and 2
 * gives "likes".
 */
const named = (count: number, one: string, leadsTo?: DetailsItem['leadsTo']): DetailsItem[] =>
  count ? [{ count: formatShorthandNumber(count), label: count === 1 ? one : `${one}s`, leadsTo }] : [];

/** The counts to show; none until the quib has a like or a tip. */
export const planDetails = ({
  reactionCount,
  requibCount,
  quoteCount,
  zintsTipped,
  viewCount,
}: QuibCounts): DetailsItem[] => {
  // Five requibs without a like or a tip still give an empty list, whatever the view count.
  if (!reactionCount && !zintsTipped) return [];
  // The order here is the order on screen. Labels also serve as React keys, so two items must not
  // share one.
  return [
    ...named(requibCount, 'requib', 'requibs'),
    ...named(quoteCount, 'quote', 'quotes'),
    ...named(reactionCount, 'like', 'likes'),
    ...named(zintsTipped, 'zint'),
    ...(viewCount ? [{ count: formatShorthandNumber(viewCount), label: 'views' }] : []),
  ];
};

/**
 * Enlarges the touch area around the small text without moving the layout.
 */
const itemSlop: Insets = { left: 8, right: 8, top: 8, bottom: 10 };

const QuibDetailsItem = ({
  item: { count, label },
  onPress,
  isLast,
}: {
  item: DetailsItem;
  onPress?: () => void;
  /**
   * Leaves out the dot after the final item; the dot is also hidden from screen readers.
   */
  isLast: boolean;
}) => {
  const { colors, atoms } = useTheme();
  const color = { color: colors.feedMuted };
  const words = <Text2 size="sm" style={color}>{`${count} ${label}`}</Text2>;
  return (
    <>
      {onPress ? (
        <Press accessibilityRole="link" hitSlop={itemSlop} pressedStyle={atoms.opacity75} onPress={onPress}>
          {words}
        </Press>
      ) : (
        words
      )}
      {!isLast && (
        <Text2 size="sm" style={[color, styles.separator]} aria-hidden>
          ·
        </Text2>
      )}
    </>
  );
};

/** The counts under a thread's focused quib. */
export const QuibDetails = ({ hash: quibHash, ...counts }: QuibCounts & { hash: string }) => {
  const { atoms } = useTheme();
  const push = usePush();

  const open = {
    requibs: () => push('QuibRequibUsers', { quibHash }),
    quotes: () => push('QuibQuotes', { quibHash }),
    likes: () => push('QuibReactionUsers', { headerTitle: 'Liked by', quibHash }),
  };
  const items = planDetails(counts);
  // With nothing to show, the bottom margin remains, but the border and the top spacing go.
  if (!items.length) return <View style={styles.space} />;
  return (
    <View style={[styles.line, styles.space, atoms.borderT]}>
      {items.map((item, index) => (
        <QuibDetailsItem
          key={item.label}
          item={item}
          onPress={item.leadsTo && open[item.leadsTo]}
          isLast={index === items.length - 1}
        />
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    marginTop: sizes.s1,
    paddingTop: sizes.s3,
  },
  space: { marginBottom: sizes.s3 },
  separator: { marginHorizontal: 6 },
});
