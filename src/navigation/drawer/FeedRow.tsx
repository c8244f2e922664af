import { StyleSheet, View } from 'react-native';
import type { FeedSummary } from '@/api/records/FeedSummary';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { FeedImage } from '@/components/images/FeedImage';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: 46 },
  feed: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, height: 46, paddingLeft: 16 },
  name: { flexShrink: 1 },
  dot: { width: 7, height: 7, borderRadius: 4 },
  star: { width: 48, height: 46, alignItems: 'center', justifyContent: 'center' },
});

export const FeedRow = ({
  feed,
  isFavorite,
  onPress,
  onStarPress,
}: {
  feed: FeedSummary;
  isFavorite: boolean;
  onPress: () => void;
  onStarPress: () => void;
}) => {
  const { colors } = useTheme();
  const hasUnseenItems = !!feed.viewerContext?.hasUnseenItems;
  return (
    <View style={[styles.row, { backgroundColor: colors.bgAppStart }]}>
      <Press
        onPress={onPress}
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
        style={styles.star}
      >
        <Ionicons
          name={isFavorite ? 'star' : 'star-outline'}
          size={17}
          color={isFavorite ? colors.textFaint : colors.feedMutedIcon}
        />
      </Press>
    </View>
  );
};
