/*
 * Shows suggested users and suggested channels in one scrolling list. Two queries supply the
 * records, a window over each decides how many are shown, and `suggestionEntries` turns the loaded
 * arrays and the shown counts into one array of typed entries. `renderItem` then picks a component
 * by entry type. A press on a load-more row goes through the window's `fetchNextPage`, which
 * changes what is shown and so the entries built on the next render.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { type ReactElement, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { EventingProvider } from '@/analytics/EventingProvider';
import { useDiscoverChannelsWithRefreshOnMount } from '@/api/channels/channelLists';
import { useSuggestedUsers } from '@/api/explore/suggestedUsers';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { FlashList } from '@/components/lists/FlashList';
import { NextPageFooter, type NextPageQuery } from '@/components/lists/NextPageFooter';
import { useCommonFlatListExtraData } from '@/components/lists/useCommonFlatListExtraData';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import { useScrollToTop } from '@/components/lists/useScrollToTop';
import { useWindow } from '@/components/lists/useWindow';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import {
  ChannelSearchItem,
  channelThumbnail,
  Overlapping,
  SectionHeading,
  UserSearchItem,
  userThumbnail,
} from './searchItems';
import { type SuggestionEntry, suggestionEntries, suggestionKey } from './suggestionEntries';

/** Three more with each press; the next page is requested a press before it is needed. */
const growth = { step: 3, lookAhead: 1 };

/** `images` show who is next, if the next page has loaded. */
const LoadMore = ({
  title,
  images,
  query,
}: {
  title: string;
  images: ReactElement[];
  /**
   * A press calls its `fetchNextPage`. The whole query goes to the footer when there are no
   * images.
   */
  query: NextPageQuery;
}) => {
  const { colors } = useTheme();
  // Without thumbnails there is nothing to preview, so the shared footer stands in and works from
  // the state of the query.
  if (!images.length) return <NextPageFooter query={query} />;
  // The badge joins the images in one array, so it needs a key, which `Overlapping` also reads for
  // its wrapper. As the first child it lies on top of the images.
  const badge = (
    <View key="badge" style={[styles.badge, { backgroundColor: colors.actionPrimary }]}>
      <Octicons name="arrow-down" size={16} color={colors.textLight} />
    </View>
  );
  return (
    <Press onPress={query.fetchNextPage} style={styles.loadMore}>
      <Overlapping by={12}>{[badge, ...images]}</Overlapping>
      <Text2 size="sm" weight="medium" color="faint">
        {title}
      </Text2>
    </Press>
  );
};

export const ExploreSuggestedFollows = () => {
  // The default covers the renders before any page has loaded. The rest of the query is kept
  // whole, because its state is handed to the window and to the load-more rows.
  const { flatData: users = [], ...usersQuery } = useSuggestedUsers({ randomized: false });
  const { flatData: channels = [], ...channelsQuery } = useDiscoverChannelsWithRefreshOnMount();
  // Users and channels have a window each, so growing one leaves the other as it was.
  const shownUsers = useWindow(users, usersQuery, growth);
  const shownChannels = useWindow(channels, channelsQuery, growth);
  const list = useRef<FlashListRef<SuggestionEntry>>(null);
  useScrollToTop(list);

  const renderItem = ({ item: entry }: { item: SuggestionEntry }) => {
    switch (entry.type) {
      case 'user-header':
        return <SectionHeading title="Suggested users" />;
      case 'channel-header':
        return <SectionHeading title="Suggested channels" />;
      case 'user':
        return (
          <EventingProvider on="explore-users">
            <UserSearchItem user={entry.user} showFollowButton showBio />
          </EventingProvider>
        );
      case 'channel':
        return (
          <EventingProvider on="explore-channels">
            <ChannelSearchItem channel={entry.channel} showFollowButton />
          </EventingProvider>
        );
      // The spread keeps the status fields of the users query, while `fetchNextPage` is replaced
      // by the window's. The override has to come after the spread, or a press would go straight
      // to the query and bypass the window.
      case 'load-more-users':
        return (
          <LoadMore
            title="Load more users"
            images={entry.next.map(userThumbnail)}
            query={{ ...usersQuery, fetchNextPage: shownUsers.query.fetchNextPage }}
          />
        );
      case 'load-more-channels':
        return (
          <LoadMore
            title="Load more channels"
            images={entry.next.map(channelThumbnail)}
            query={{ ...channelsQuery, fetchNextPage: shownChannels.query.fetchNextPage }}
          />
        );
    }
  };
  const rowProps = useRowBoundaries({
    renderItem,
    keyExtractor: suggestionKey,
    // FlashList recycles views among items of the same type, so a heading's view is not reused for
    // a user row.
    getItemType: (entry: SuggestionEntry) => entry.type,
  });

  // The full arrays are passed along with the shown counts, so records beyond the window are at
  // hand for the previews. Each source reports its own next-page failure. The hook inside
  // `extraData` runs on every render, so no early return may be added above this point.
  return (
    <FlashList
      {...rowProps}
      ref={list}
      data={suggestionEntries(
        { loaded: users, shown: shownUsers.items.length, hasFailed: usersQuery.isFetchNextPageError },
        {
          loaded: channels,
          shown: shownChannels.items.length,
          hasFailed: channelsQuery.isFetchNextPageError,
        },
      )}
      extraData={useCommonFlatListExtraData()}
      contentContainerStyle={styles.list}
      ListEmptyComponent={<Empty justify="start" icon="people" message="No suggestions available." />}
    />
  );
};

/**
 * The badge is a circle of 32, next to thumbnails of 31. With an overlap of 12, a badge and three
 * user thumbnails take 32 + 3 × 19 = 89.
 */
const styles = StyleSheet.create({
  list: { paddingBottom: 50 },
  loadMore: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 56,
    paddingHorizontal: sizes.s4,
  },
  badge: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
});
