/*
 * Builds the home of the mini apps: a grid of the user's favourites, with a promo card or an
 * Explore tile that leads to the featured ones, and for admins a row of recent launches. The outer
 * component supplies the favourites provider, the top bar, the error boundary and the loading
 * state. The inner one reads the favourites and lets homeLayout pick one of three arrangements.
 * One column count goes to the layout choice, the grid and the recent row, so that they agree.
 */
import { Suspense, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { useFavoriteFrames, useRecentlyLaunchedFrames } from '@/api/miniApps/frameLists';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { Press } from '@/components/buttons/Press';
import { ScreenTitle } from '@/components/feed/ScreenTitle';
import { Octicons } from '@/components/glyphs/glyphSets';
import { PagedList } from '@/components/lists/PagedList';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { FavoriteFrameProvider } from '@/components/miniApps/favorites/FavoriteFrameProvider';
import { buildScreen } from '@/components/screen/buildScreen';
import { OptionalSection } from '@/components/screen/OptionalSection';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { TopBar, topBarHeight } from '@/components/screen/useTopBar';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { useIsAdmin } from '@/state/useIsAdmin';
import { setFramesHomeTabNudged } from '@/storage/syncStorage';
import { FeaturedFramesPromo } from './FeaturedFramesPromo';
import { columnsFor, homeLayout } from './homeLayout';
import { FeaturedFramesTile, FrameTile } from './tiles';

/**
 * Takes a place in the list for the Explore tile. Its domain doubles as the list key, and the '#'
 * keeps it from matching a host name.
 */
const exploreEntry = { domain: '#explore' } as const;

type Entry = FrameDetails | typeof exploreEntry;

const keyOfEntry = ({ domain }: Entry) => domain;

/**
 * The Explore entry has no homeUrl, so this test tells the two kinds apart and also narrows the
 * type for FrameTile.
 */
const renderCompositeItem = ({ item }: { item: Entry }) =>
  'homeUrl' in item ? <FrameTile frame={item} /> : <FeaturedFramesTile />;

const RecentlyLaunchedFrames = ({ columns }: { columns: number }) => {
  const { colors, atoms } = useTheme();
  // The slice holds the section to one row however many frames the query returns. Each tile takes
  // 100 / columns percent of the width, so with 4 columns a tile gets 25% and a fifth would not
  // fit.
  const frames = useRecentlyLaunchedFrames({ filterToNotAdded: false, limit: columns }).flatData.slice(
    0,
    columns,
  );
  // Without launches the heading goes too, not just the tiles.
  if (!frames.length) return null;
  return (
    <View style={[styles.recent, atoms.borderT, { backgroundColor: colors.bgFaint }]}>
      <Text2 role="heading" weight="semibold" color="muted" style={styles.recentTitle}>
        Recent
      </Text2>
      <View style={styles.recentTiles}>
        {frames.map(frame => (
          <View key={frame.domain} style={{ width: `${100 / columns}%` }}>
            <FrameTile frame={frame} />
          </View>
        ))}
      </View>
    </View>
  );
};

const Favorites = () => {
  const favorites = useFavoriteFrames();
  const { refreshControl } = usePullToRefreshInfinite(favorites);
  // State keeps the first result, so the count stays the same when the window is resized or
  // rotated. A width of 360 gives 3 columns, 390 gives 4.
  const [columns] = useState(columnsFor(useWindowDimensions().width));
  const isAdmin = useIsAdmin();
  const { trackEvent } = useTrackEvent();

  useOnFocus(() => {
    trackEvent(SharedAmpEvent.ViewFramesHome);
    // With cancelRefetch false, a fetch that is already under way is kept instead of being
    // cancelled and started again.
    void favorites.refetch({ cancelRefetch: false });
    setFramesHomeTabNudged({ nudged: true });
  });

  // With 4 columns, 0 favourites give the promo alone, 1 to 7 give the list with the promo below
  // it, and 8 or more give the list with the Explore tile in front. The early return has to stay
  // below the hooks, so that they run in each layout.
  const layout = homeLayout(favorites.flatData.length, columns);
  if (layout === 'only-promo') return <FeaturedFramesPromo />;

  // Reaches the screen only in the 'only-list' layout, where it takes the footer that the promo
  // holds otherwise. For other users that footer is null.
  const recent = isAdmin ? (
    <OptionalSection>
      <RecentlyLaunchedFrames columns={columns} />
    </OptionalSection>
  ) : null;
  return (
    <PagedList<Entry>
      name="FramesHome"
      items={layout === 'only-list' ? [exploreEntry, ...favorites.flatData] : favorites.flatData}
      query={favorites}
      numColumns={columns}
      keyExtractor={keyOfEntry}
      renderItem={renderCompositeItem}
      emptyMessage=""
      refreshControl={refreshControl}
      maintainVisibleContentPosition={{ disabled: true }}
      contentContainerStyle={styles.grid}
      ListFooterComponent={layout === 'only-list' ? recent : <FeaturedFramesPromo />}
    />
  );
};

const FramesHome = () => {
  const push = usePush();
  const manage = (
    <Press accessibilityLabel="Manage frames" onPress={() => push('FramesHomeSettings')} style={styles.gear}>
      <Octicons name="gear" size={18} />
    </Press>
  );
  return (
    <FavoriteFrameProvider>
      <TopBar title={<ScreenTitle title="Frames" />} rightIcon={manage} />
      <RetryableErrorBoundary>
        <Suspense
          fallback={<FullScreenLoadingIndicator headerHeight={topBarHeight} debugName="FramesHome" />}
        >
          <Favorites />
        </Suspense>
      </RetryableErrorBoundary>
    </FavoriteFrameProvider>
  );
};

export const FramesHomeScreen = buildScreen({ name: 'FramesHome', insetTop: true }, FramesHome);

/**
 * The gear's box of 44 by 44 gives its icon of 18 a larger press area. The negative margin moves
 * that box towards the edge, so the centred icon doesn't sit too far in.
 */
const styles = StyleSheet.create({
  gear: { width: 44, height: 44, marginRight: -sizes.s2, alignItems: 'center', justifyContent: 'center' },
  grid: { paddingTop: sizes.s2 },
  recent: { marginTop: sizes.s4, paddingVertical: sizes.s3 },
  recentTitle: { paddingHorizontal: sizes.s4, paddingBottom: sizes.s1 },
  recentTiles: { flexDirection: 'row' },
});
