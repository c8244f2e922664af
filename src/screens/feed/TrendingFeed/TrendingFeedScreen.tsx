/*
 * Puts a feed under a top bar, with a loading indicator in the feed's place until the screen is
 * first focused. Merely mounting the screen therefore does not mount the feed.
 */
import { useIsFocused } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { EventingProvider } from '@/analytics/EventingProvider';
import { Feed } from '@/components/feed/Feed';
import { ScreenTitle } from '@/components/feed/ScreenTitle';
import { buildScreen } from '@/components/screen/buildScreen';
import { topBarHeight, useTopBar } from '@/components/screen/useTopBar';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useWasEverTrue } from '@/utilities/hooks';

const styles = StyleSheet.create({ screen: { flex: 1 } });

/** Mounts the feed on first focus and keeps it mounted. */
const TrendingFeed = () => {
  // Focus turns false again whenever the user leaves. Passing it through useWasEverTrue keeps the
  // first true, where the bare value would unmount the feed on each departure.
  const wasOpened = useWasEverTrue(useIsFocused());
  const { topBar } = useTopBar({ title: <ScreenTitle title="Trending Quibs" /> });
  return (
    <View style={styles.screen}>
      {topBar}
      {wasOpened ? (
        <EventingProvider on="channel">
          <Feed feedKey="trending" feedType="default" enabled headerHeight={topBarHeight} />
        </EventingProvider>
      ) : (
        <FullScreenLoadingIndicator debugName="TrendingFeedScreen" />
      )}
    </View>
  );
};

/**
 * The screen's name and the name it is tracked under differ, so changing one does not change the
 * other.
 */
export const TrendingFeedScreen = buildScreen(
  { name: 'TrendingFeed', trackedAs: 'FeedPreview', insetTop: true },
  TrendingFeed,
);
