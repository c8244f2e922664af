import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import Sortable from 'react-native-sortables';
import type { FeedSummary } from '@/api/records/FeedSummary';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { sizes } from '@/components/theme/sizes';
import { FeedRow, pickUpDelay } from './FeedRow';
import { SectionHeading } from './SectionHeading';
import type { FeedSections as Sections } from './sortFeeds';
import { useExpandedSections } from './useExpandedSections';
import { useFeedRoutes } from './useFeedRoutes';

type Item =
  | { kind: 'heading'; section: keyof Sections }
  | { kind: 'favorites'; feeds: FeedSummary[] }
  | { kind: 'feed'; feed: FeedSummary };

const keyOf = (item: Item) =>
  item.kind === 'feed' ? item.feed.key : item.kind === 'heading' ? `heading of ${item.section}` : item.kind;

const itemsOf = (sections: Sections, isExpanded: Record<keyof Sections, boolean>): Item[] =>
  (['favorites', 'active', 'all'] as const).flatMap((section): Item[] => {
    const feeds = sections[section];
    if (feeds.length === 0) return [];
    const heading: Item = { kind: 'heading', section };
    if (!isExpanded[section]) return [heading];
    return section === 'favorites'
      ? [heading, { kind: 'favorites', feeds }]
      : [heading, ...feeds.map((feed): Item => ({ kind: 'feed', feed }))];
  });

const styles = StyleSheet.create({ state: { paddingVertical: sizes.s6 } });

/** A virtualized list of the user's feeds, below the drawer's menu. */
export const FeedSections = ({
  header,
  onFeedPress,
}: {
  header: ReactElement;
  onFeedPress: (feedKey: string) => void;
}) => {
  const { bottom } = useSafeAreaInsets();
  const { sections, hasFailed, refetch, toggleFavorite, moveFavorite } = useFeedRoutes();
  const { isExpanded, toggle } = useExpandedSections();

  const renderFeed = (feed: FeedSummary, isFavorite: boolean) => (
    <FeedRow
      feed={feed}
      isFavorite={isFavorite}
      onPress={() => onFeedPress(feed.key)}
      onStarPress={() => toggleFavorite(feed.key)}
    />
  );

  return (
    <FlashList
      data={sections ? itemsOf(sections, isExpanded) : []}
      keyExtractor={keyOf}
      getItemType={item => item.kind}
      renderItem={({ item }) => {
        if (item.kind === 'feed') return renderFeed(item.feed, false);
        if (item.kind === 'heading') {
          const { section } = item;
          return (
            <SectionHeading
              section={section}
              isExpanded={isExpanded[section]}
              onPress={() => toggle(section)}
            />
          );
        }
        return (
          <Sortable.Grid
            data={item.feeds}
            dragActivationDelay={pickUpDelay}
            enableActiveItemSnap={false}
            activeItemScale={1.02}
            inactiveItemOpacity={1}
            overDrag="vertical"
            keyExtractor={feed => feed.key}
            renderItem={({ item: feed }) => renderFeed(feed, true)}
            onDragEnd={({ key, fromIndex, toIndex }) => {
              if (fromIndex !== toIndex) void moveFavorite(key, toIndex);
            }}
          />
        );
      }}
      ListHeaderComponent={header}
      ListEmptyComponent={
        <View style={styles.state}>
          {hasFailed ? <LoadFailureIndicator retry={refetch} /> : !sections && <LoadingIndicator />}
        </View>
      }
      showsVerticalScrollIndicator={false}
      contentContainerStyle={{ paddingBottom: bottom + 16 }}
    />
  );
};
