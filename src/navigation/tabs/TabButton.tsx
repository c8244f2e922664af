/*
 * Renders one tab as an icon with an optional badge, either a dot or a count. The parent passes
 * the tab's index and gets it back on a press, so that one handler serves the whole bar. Colours
 * come from the theme, while the badge's size and place are fixed to suit a 24 point icon.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { FrameIcon } from '@/components/glyphs/FrameIcon';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { TabName } from '@/routing/routes';

/**
 * The unselected icon's name is made by adding '-outline', so a glyph needs both variants in the
 * set. The Frames tab is left out because it draws its own icon.
 */
const glyphs: Record<Exclude<TabName, 'FramesHomeTab'>, string> = {
  HomeTab: 'home',
  TrendingTab: 'flame',
  WalletTab: 'wallet',
  ExploreTab: 'search',
  NotificationsTab: 'notifications',
  DirectQuibsTab: 'mail',
};

/**
 * The count is anchored on its left, so a longer number grows away from the icon. Its minimum
 * width equals its height, which keeps a single digit round.
 */
const styles = StyleSheet.create({
  button: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  mark: { position: 'absolute', borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
  dot: { top: -3, right: -4, width: 11, height: 11, borderRadius: 6 },
  count: { top: -7, left: 13, minWidth: 19, height: 19, borderRadius: 10, paddingHorizontal: 3 },
});

const TabIcon = ({ tab, isSelected, color }: { tab: TabName; isSelected: boolean; color: string }) =>
  tab === 'FramesHomeTab' ? (
    <FrameIcon size={24} strokeWidth={1.75} fill={isSelected} color={color} />
  ) : (
    <Ionicons name={isSelected ? glyphs[tab] : `${glyphs[tab]}-outline`} size={24} color={color} />
  );

const Mark = ({ mark }: { mark: number | 'dot' }) => {
  const { colors } = useTheme();
  // The border has the bar's colour, so it looks like a gap between badge and icon.
  const disc = { backgroundColor: colors.actionPrimary, borderColor: colors.bgTabBar };
  if (mark === 'dot') return <View style={[styles.mark, styles.dot, disc]} />;
  // 99 is shown as it is and 100 becomes '99+'. The text ignores the system's font scale because
  // the disc has a fixed height.
  return (
    <View style={[styles.mark, styles.count, disc]}>
      <Text2 size="2xs" weight="semibold" color="light" allowFontScaling={false}>
        {mark > 99 ? '99+' : mark}
      </Text2>
    </View>
  );
};

/**
 * A screen reader hears the full number, as in 'Notifications, 150 new', even where the badge says
 * '99+'. A dot or a zero adds nothing to the title.
 */
const describe = (title: string, mark: number | 'dot' | undefined) =>
  typeof mark === 'number' && mark > 0 ? `${title}, ${mark} new` : title;

type TabButtonProps = {
  tab: TabName;
  index: number;
  title: string;
  isSelected: boolean;
  mark?: number | 'dot';
  onPress: (index: number) => void;
};

const TabPressable = ({ tab, index, title, isSelected, mark, onPress }: TabButtonProps) => {
  const { colors } = useTheme();
  // A dot disappears while its tab is selected, but a count stays. Zero becomes false here, which
  // also keeps a bare 0 from being rendered outside a text.
  const isMarked = mark === 'dot' ? !isSelected : !!mark;
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityLabel={describe(title, mark)}
      aria-selected={isSelected}
      onPress={() => onPress(index)}
      style={styles.button}
    >
      <View>
        <TabIcon
          tab={tab}
          isSelected={isSelected}
          color={isSelected ? colors.textDefault : colors.textFaint}
        />
        {isMarked && mark && <Mark mark={mark} />}
      </View>
    </Pressable>
  );
};

/** Memoized by hand: the bar renders with every navigation and every badge. */
export const TabButton = memo(TabPressable);
