/*
 * Draws one feed in the drawer, with its image, name, a dot for unseen items and a star. The star
 * is a sibling of the pressable row, not a child, so pressing it doesn't also open the feed. The
 * row holds no state: the list passes in whether it is a favourite and handles both presses.
 */
import { StyleSheet, View } from 'react-native';
import type { FeedSummary } from '@/api/records/FeedSummary';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { FeedImage } from '@/components/images/FeedImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/** The long-press delay before a favourite can be dragged. */
export const pickUpDelay = 200;

/**
 * The star is placed over the right end of the row, and the row's right padding makes room for it.
 * A long name shrinks and is cut off, which keeps the dot in view.
 */
const styles = StyleSheet.create({
  feed: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 46,
    paddingLeft: sizes.s4,
    paddingRight: sizes.s12,
  },
  name: { flexShrink: 1 },
  dot: { width: 7, height: 7, borderRadius: 4 },
  star: {
    position: 'absolute',
    top: 0,
    right: 0,
    bottom: 0,
    width: 48,
    alignItems: 'center',
    justifyContent: 'center',
  },
});

// With a long-press handler, browsers open no context menu when a finger picks up the row.
const pickUp = { onLongPress: () => {}, delayLongPress: pickUpDelay };

export const FeedRow = ({
  feed,
  isFavorite,
  onPress,
  onStarPress,
}: {
  feed: FeedSummary;
  isFavorite: boolean;
  /**
   * The result is ignored. The list passes a function that returns true when it skips the press
   * after a drag.
   */
  onPress: () => unknown;
  onStarPress: () => void;
}) => {
  // The outer view has a solid background, so a favourite dragged across its neighbours covers
  // them.
  const { colors } = useTheme();
  // A feed without a viewer context counts as having nothing new.
  const hasUnseenItems = !!feed.viewerContext?.hasUnseenItems;
  return (
    <View style={{ backgroundColor: colors.bgAppStart }}>
      <Press
        onPress={onPress}
        {...(isFavorite && pickUp)}
        accessibilityLabel={hasUnseenItems ? `${feed.name}, new quibs` : feed.name}
        style={styles.feed}
        pressedStyle={{ backgroundColor: colors.bgHover }}
      >
        <FeedImage size={28} imageUrl={feed.imageUrl} />
        <Text2 numberOfLines={1} weight={hasUnseenItems ? 'medium' : 'regular'} style={styles.name}>
          {feed.name}
        </Text2>
        {hasUnseenItems && <View style={[styles.dot, { backgroundColor: colors.actionPrimary }]} />}
      </Press>
      <Press
        onPress={onStarPress}
        accessibilityLabel={`Favorite ${feed.name}`}
        aria-pressed={isFavorite}
        hitSlop={0}
        style={styles.star}
      >
        <Ionicons name={isFavorite ? 'star' : 'star-outline'} size={17} color={colors.textFaint} />
      </Press>
    </View>
  );
};
