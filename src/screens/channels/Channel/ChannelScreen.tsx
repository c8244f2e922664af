/*
 * Shows a channel's page, or a feed preview when the key names a built-in feed. The route sets up
 * loading and error handling, the inner component fetches the channel, and the content component
 * ties the sticky header to the feed. They share a scroll offset that lives outside React state,
 * and two measured heights that do live in state. From those heights comes the offset at which the
 * feed opens, which stays pending until both are known.
 */
import { Suspense, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAnimatedScrollHandler, useSharedValue } from 'react-native-reanimated';
import { EventingProvider } from '@/analytics/EventingProvider';
import { useChannel, useGloballyCachedChannel, useNonSuspenseChannelDetails } from '@/api/channels/channels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { ChannelMenuProvider } from '@/components/channels/ChannelMenu';
import { aboveComposeButton, ComposeButton } from '@/components/feed/ComposeButton';
import { Feed } from '@/components/feed/Feed';
import { FeedPreviewScreenContent } from '@/components/feed/preview/FeedPreviewScreenContent';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useHasLasted } from '@/utilities/hooks';
import { ChannelHeader } from './ChannelHeader';
import { canCompose, isBuiltInFeed, pageFeedType } from './channelPage';
import { FloatingBackButton, StickyChannelHeader } from './StickyChannelHeader';

const toastOffset = 120;

/** In milliseconds. An invitation usually arrives before the first quibs do. */
const inviteWait = 500;

/** Followers know the channel, so it opens at its first quib, unless there is an invitation above it. */
const useOpeningOffset = ({ key, viewerContext }: ChannelRecord, belowHeader: number | 'pending') => {
  // Following it later doesn't scroll.
  const [skipsHeader] = useState(!!viewerContext?.following);
  // Looks for an invitation only where the answer matters: a viewer who doesn't follow starts at
  // the top anyway, and a member has already joined.
  const details = useNonSuspenseChannelDetails({ key }, { enabled: skipsHeader && !viewerContext?.isMember });
  const hasWaited = useHasLasted(details.isLoading, inviteWait);
  // Zero shows the header. An invitation that arrives in time has the same effect, as it sits
  // above the first quib.
  if (!skipsHeader || details.data?.viewerContext?.invite) return 0;
  // Holds the feed back while the lookup runs, but for no longer than inviteWait. After that the
  // feed opens below the header even if the answer is still to come.
  return details.isLoading && !hasWaited ? 'pending' : belowHeader;
};

const ChannelScreenContent = ({ channel }: { channel: ChannelRecord }) => {
  // A shared value, so scrolling updates the sticky header without rendering this component again.
  const scrollOffset = useSharedValue(0);
  const onScroll = useAnimatedScrollHandler(({ contentOffset }) => scrollOffset.set(contentOffset.y));
  const [headerHeight, setHeaderHeight] = useState(0);
  const [stickyHeight, setStickyHeight] = useState(0);
  // Both heights start at 0, meaning not measured yet. With a header of 400 and a sticky header of
  // 90 the result is 310, which puts the first quib right under the sticky header rather than
  // behind it.
  const belowHeader = headerHeight && stickyHeight ? Math.max(0, headerHeight - stickyHeight) : 'pending';
  const openingOffset = useOpeningOffset(channel, belowHeader);
  // Also used as the feed's key, so a change of feed type mounts a new list with its own opening
  // position.
  const feedType = pageFeedType(channel);
  return (
    <>
      <StickyChannelHeader
        channel={channel}
        scrollOffset={scrollOffset}
        height={stickyHeight}
        onHeight={setStickyHeight}
      />
      <Feed
        key={feedType}
        feedKey={channel.key}
        feedType={feedType}
        enabled
        isChannelPage
        showChannelTag={false}
        banner={<ChannelHeader channel={channel} onHeight={setHeaderHeight} />}
        openingOffset={openingOffset}
        toastOffset={toastOffset}
        onScroll={onScroll}
      />
    </>
  );
};

const ChannelScreenInnerWrapped = ({ channelKey }: { channelKey: string }) => {
  // The data is used without a loading check, so this component has to stay beneath the Suspense
  // and error boundaries in ChannelRoute.
  const { data: fallback } = useChannel({ key: channelKey });
  const channel = useGloballyCachedChannel({ fallback });
  // The menu provider wraps the content because the sticky header's buttons open the menu through
  // it. The compose button stands outside the inner error boundary and remains usable if the
  // content fails.
  return (
    <ChannelMenuProvider channel={channel}>
      <RetryableErrorBoundary containerStyle={aboveComposeButton}>
        <ChannelScreenContent channel={channel} />
      </RetryableErrorBoundary>
      {canCompose(channel) && (
        <ComposeButton intent={channel.type === 'channel' ? { channelKey: channel.key } : undefined} />
      )}
    </ChannelMenuProvider>
  );
};

const ChannelRoute = ({ route }: ScreenProps<'Channel'>) => {
  // Doubles as the key of the whole tree. A new channel therefore starts with fresh heights,
  // scroll offset and following snapshot instead of inheriting those of the last one.
  const { channelKey } = route.params;
  return (
    // Navigating to another channel can reuse this screen.
    <EventingProvider key={channelKey} on="channel" channel={channelKey}>
      {isBuiltInFeed(channelKey) ? (
        <FeedPreviewScreenContent feedKey={channelKey} />
      ) : (
        <View style={styles.page}>
          {/* The screen has no stack header, so this stays while the channel loads or has failed to. */}
          <FloatingBackButton />
          <RetryableErrorBoundary>
            <Suspense fallback={<FullScreenLoadingIndicator debugName="ChannelScreen" />}>
              <ChannelScreenInnerWrapped channelKey={channelKey} />
            </Suspense>
          </RetryableErrorBoundary>
        </View>
      )}
    </EventingProvider>
  );
};

export const ChannelScreen = buildScreen({ name: 'Channel' }, ChannelRoute);

const styles = StyleSheet.create({ page: { flex: 1 } });
