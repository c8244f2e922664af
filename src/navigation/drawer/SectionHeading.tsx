/*
 * Draws the heading of a feed section, which expands or collapses it when pressed. The state lives
 * with the list, so the heading only shows what it is given and reports the press.
 */
import { StyleSheet } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { FeedSections } from './sortFeeds';

/**
 * Keyed by the sections' own type, so a new section without a title fails to compile. The title is
 * both the visible text and the accessibility label.
 */
const titles: Record<keyof FeedSections, string> = { favorites: 'Favorites', active: 'Active', all: 'All' };

const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 44,
    paddingLeft: sizes.s4,
    paddingRight: 15,
    marginTop: sizes.s1,
  },
});

export const SectionHeading = ({
  section,
  isExpanded,
  onPress,
}: {
  section: keyof FeedSections;
  /**
   * Shown by the chevron's direction and also announced through aria-expanded, so the two must
   * agree.
   */
  isExpanded: boolean;
  onPress: () => void;
}) => {
  const { colors } = useTheme();
  return (
    <Press
      onPress={onPress}
      accessibilityLabel={titles[section]}
      aria-expanded={isExpanded}
      style={styles.heading}
    >
      <Text2 size="sm" color="muted" weight="semibold">
        {titles[section]}
      </Text2>
      <Ionicons name={isExpanded ? 'chevron-down' : 'chevron-forward'} size={16} color={colors.textFaint} />
    </Press>
  );
};
