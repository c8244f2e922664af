/*
 * Lists the featured frames page by page, with pull to refresh, and lets the user open each one or
 * add it to their favourites. Every row looks its frame up in the global cache and decides from
 * that whether its button adds or opens. The rows call `useFavoriteFrame`, so the provider has to
 * wrap the list.
 */
import { StyleSheet, View } from 'react-native';
import { frameKeyExtractor, useFeaturedFrames } from '@/api/miniApps/frameLists';
import { useGloballyCachedFrame } from '@/api/miniApps/frames';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { PagedList } from '@/components/lists/PagedList';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { FrameIconImage } from '@/components/miniApps/FrameIconImage';
import {
  FavoriteFrameProvider,
  useFavoriteFrame,
} from '@/components/miniApps/favorites/FavoriteFrameProvider';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { FrameAuthor } from '../FrameAuthor';
import { useOpenFrame } from '../useOpenFrame';

/**
 * `open` serves the row, the icon and the "View" button. Since the row itself is hidden from
 * screen readers, the labelled icon is what offers them opening.
 */
const FrameListItem = ({ frame: listed }: { frame: FrameDetails }) => {
  const { colors, atoms } = useTheme();
  // Everything below uses this frame and not the listed one, so the favourite state comes from the
  // cache lookup.
  const frame = useGloballyCachedFrame(listed);
  const { confirmAddFavoriteFrame } = useFavoriteFrame();
  const open = useOpenFrame(frame);
  // A frame without viewer context counts as not yet a favourite and gets the "Add" button.
  const isFavorite = frame.viewerContext?.favorited;
  // Also starts the accessibility label, so that buttons of different rows can be told apart: a
  // frame named "Chess" gives "Add Chess". A rejected add is swallowed, and the button keeps its
  // current state.
  const title = isFavorite ? 'View' : 'Add';
  return (
    // The row isn't a button to screen readers, which would hide the link and the button inside it.
    <Press
      accessible={false}
      accessibilityRole="none"
      tabIndex={-1}
      hitSlop={0}
      onPress={open}
      style={[styles.row, atoms.borderB]}
      pressedStyle={{ backgroundColor: colors.bgHover }}
    >
      <Press accessibilityLabel={`Open ${frame.name}`} hitSlop={0} onPress={open}>
        <FrameIconImage imageUrl={frame.iconUrl} size={56} />
      </Press>
      <View style={atoms.flex1}>
        <Text2 weight="semibold" numberOfLines={1}>
          {frame.name}
        </Text2>
        {frame.author && <FrameAuthor prefix="by" author={frame.author} />}
      </View>
      <View style={styles.action}>
        <ButtonV2
          title={title}
          accessibilityLabel={`${title} ${frame.name}`}
          variant={isFavorite ? 'secondary' : 'primary'}
          height="sm"
          xPadding="sm"
          onPress={isFavorite ? open : () => confirmAddFavoriteFrame({ frame }).catch(() => {})}
        />
      </View>
    </Press>
  );
};

/**
 * Defined outside the component, so the list gets the same function on each render and has no
 * reason to redraw its rows for a new one.
 */
const renderFrameListItem = ({ item }: { item: FrameDetails }) => <FrameListItem frame={item} />;

const FeaturedFrames = () => {
  // One query feeds the rows, the list's paging and the pull to refresh, which keeps the three in
  // step.
  const featured = useFeaturedFrames();
  const { refreshControl } = usePullToRefreshInfinite(featured);
  return (
    <FavoriteFrameProvider>
      <PagedList
        name="FeaturedFrames"
        items={featured.flatData}
        query={featured}
        keyExtractor={frameKeyExtractor}
        renderItem={renderFrameListItem}
        emptyIcon="apps"
        emptyMessage="No featured frames"
        refreshControl={refreshControl}
        showsVerticalScrollIndicator={false}
      />
    </FavoriteFrameProvider>
  );
};

export const FeaturedFramesScreen = buildScreen({ name: 'FeaturedFrames' }, FeaturedFrames);

/**
 * The minimum width of the action column keeps "Add" and "View" buttons from shifting the text
 * beside them as long as both fit within 60.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s3,
  },
  action: { minWidth: 60 },
});
