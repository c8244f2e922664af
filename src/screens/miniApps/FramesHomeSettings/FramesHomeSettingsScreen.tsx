/*
 * Lets the user drag the favourite mini apps into a new order and open the settings of each. The
 * rows come from useReorderedFavorites, which lays the order of the last drop over the fetched
 * list; a finished drag goes back to its move function, which saves it. The sortable grid sits
 * inside a scroll view and shares its ref, and the scroll position decides when the next page is
 * fetched.
 */
import { type NativeScrollEvent, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedRef } from 'react-native-reanimated';
import Sortable from 'react-native-sortables';
import { frameKeyExtractor, useFavoriteFrames } from '@/api/miniApps/frameLists';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { ChevronRightIcon, Octicons } from '@/components/glyphs/glyphSets';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { FrameIconImage } from '@/components/miniApps/FrameIconImage';
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { resolveUsernameShort } from '@/utilities/userNames';
import { useReorderedFavorites } from './useReorderedFavorites';

/**
 * The handle lies beside the pressable part, not in it, so dragging and opening the settings don't
 * compete for the same touch. The row paints its own background, which keeps other rows from
 * showing through while it is dragged over them.
 */
const Row = ({ frame: { domain, name, iconUrl, author } }: { frame: FrameDetails }) => {
  const { colors, atoms } = useTheme();
  const push = usePush();
  return (
    <View style={[styles.row, { backgroundColor: colors.bgAppStart }]}>
      <Sortable.Handle>
        <View role="img" aria-label={`Drag ${name}`} style={styles.handle}>
          <Octicons name="three-bars" size={20} color={colors.textFaint} />
        </View>
      </Sortable.Handle>
      <Press
        accessibilityHint="Opens its settings"
        hitSlop={0}
        onPress={() => push('FrameSettings', { domain })}
        style={styles.link}
      >
        <FrameIconImage imageUrl={iconUrl} size={40} />
        <View style={atoms.flex1}>
          <Text2 weight="semibold" numberOfLines={1}>
            {name}
          </Text2>
          {author && (
            <Text2 size="sm" color="muted" numberOfLines={1}>
              {`by ${resolveUsernameShort(author)}`}
            </Text2>
          )}
        </View>
        <ChevronRightIcon size={20} color={colors.textFaint} />
      </Press>
    </View>
  );
};

/**
 * Stands outside the component so that the grid gets the same function on each render.
 */
const renderRow = ({ item }: { item: FrameDetails }) => <Row frame={item} />;

/**
 * Compares what is left below the viewport with a share of the viewport's height. Content of 2000,
 * an offset of 1100 and a height of 800 leave 100, which counts as near the end if the threshold
 * is above 0.125.
 */
const isNearEnd = ({ contentOffset, contentSize, layoutMeasurement: { height } }: NativeScrollEvent) =>
  contentSize.height - contentOffset.y - height < height * onEndReachedThreshold;

const FramesHomeSettings = () => {
  const favorites = useFavoriteFrames();
  const { frames, move } = useReorderedFavorites(favorites);
  const { refreshControl } = usePullToRefreshInfinite(favorites);
  const { triggerImpactAsync } = useHaptics();
  // The grid needs the ref of the view around it to scroll that view when a row is dragged towards
  // its edge. It has to be an animated ref, since the library works with it on the UI thread.
  const scrollView = useAnimatedRef<Animated.ScrollView>();
  // The empty state offers its own refresh, because the scroll view with the pull to refresh isn't
  // there. The check comes after the hooks, so that their order holds when the list fills or
  // empties.
  if (!frames.length) {
    return (
      <Empty
        icon="apps"
        message="No frames yet"
        subMessage="Frames that you add will appear here."
        refresh={favorites.refetch}
      />
    );
  }
  // The grid is given no column count and falls back to one, which makes it a vertical list. With
  // customHandle a drag starts from the handle alone, so it can begin without a delay and still
  // leave the rest of the row for scrolling. A drop hands over the reordered data and the index
  // where the row landed; move reads the moved frame from that index.
  return (
    <Animated.ScrollView
      ref={scrollView}
      refreshControl={refreshControl}
      scrollEventThrottle={100}
      onScroll={({ nativeEvent }) => {
        // A scroll view has no event for reaching its end, so the position is checked as it
        // scrolls.
        if (isNearEnd(nativeEvent)) void favorites.fetchNextPage();
      }}
    >
      <Text2 size="sm" color="muted" style={styles.explanation}>
        Drag and drop to rearrange the order of your frames. Frames are displayed from left to right, filling
        the top row first, then moving to the next row.
      </Text2>
      <Sortable.Grid
        data={frames}
        keyExtractor={frameKeyExtractor}
        renderItem={renderRow}
        scrollableRef={scrollView}
        customHandle
        dragActivationDelay={0}
        enableActiveItemSnap={false}
        activeItemScale={1.02}
        inactiveItemOpacity={1}
        overDrag="vertical"
        onDragStart={() => void triggerImpactAsync()}
        onDragEnd={({ data, toIndex }) => move(data, toIndex)}
      />
    </Animated.ScrollView>
  );
};

/** Reorders the favourites. */
export const FramesHomeSettingsScreen = buildScreen({ name: 'FramesHomeSettings' }, FramesHomeSettings);

/**
 * The handle is as high as the link's minimum of 60, so in a row of that height the whole left
 * side can be grabbed.
 */
const styles = StyleSheet.create({
  explanation: { padding: sizes.s4 },
  row: { flexDirection: 'row', alignItems: 'center' },
  handle: { width: 52, height: 60, alignItems: 'center', justifyContent: 'center' },
  link: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 60,
    paddingRight: sizes.s4,
  },
});
