/*
 * Shows the drawer's menu and the user's feeds as one scrolling list. The sections are flattened
 * into headings and rows, and a collapsed section keeps just its heading. Favourites become
 * draggable rows that share one drag state with the cells around them, while the other feeds are
 * plain rows. Starring and moving go back to the hook that supplies the sections, and a press on a
 * feed goes to the drawer.
 */
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { FeedSummary } from '@/api/records/FeedSummary';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { FlashList } from '@/components/lists/FlashList';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { sizes } from '@/components/theme/sizes';
import { DraggableCell, DraggableRow } from './DraggableRow';
import { FeedRow } from './FeedRow';
import { RowDragProvider } from './rowDrag';
import { SectionHeading } from './SectionHeading';
import type { FeedSections as Sections } from './sortFeeds';
import { useExpandedSections } from './useExpandedSections';
import { useFeedRoutes } from './useFeedRoutes';

/**
 * A favourite's position counts from 0 among the favourites and leaves out the heading, so it is
 * one less than its index in the list.
 */
type Item =
  | { kind: 'heading'; section: keyof Sections }
  | { kind: 'favorite'; feed: FeedSummary; position: number }
  | { kind: 'feed'; feed: FeedSummary };

/**
 * The kind is part of the key, so a feed can be listed as a favourite and again in another
 * section. Active and all both use the kind 'feed', so they must not share a feed, or two items
 * would have the same key.
 */
const keyOf = (item: Item) => `${item.kind} ${item.kind === 'heading' ? item.section : item.feed.key}`;

/**
 * Favourites must stay first, with exactly one heading before them, because DraggableCell
 * subtracts 1 from the list index to get a position. With two favourites expanded, nothing active
 * and three other feeds collapsed, the result has four items: a heading, two rows and a heading.
 */
const itemsOf = (sections: Sections, isExpanded: Record<keyof Sections, boolean>): Item[] =>
  (['favorites', 'active', 'all'] as const).flatMap((section): Item[] => {
    const feeds = sections[section];
    // An empty section gets no heading either, so when all are empty the list shows its empty
    // state.
    if (feeds.length === 0) return [];
    const heading: Item = { kind: 'heading', section };
    if (!isExpanded[section]) return [heading];
    const rows = feeds.map(
      (feed, position): Item =>
        section === 'favorites' ? { kind: 'favorite', feed, position } : { kind: 'feed', feed },
    );
    return [heading, ...rows];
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

  // The limit for dragging: with 3 favourites, a row can't go beyond position 2. It is 0 until the
  // sections have loaded.
  const favoriteCount = sections?.favorites.length ?? 0;

  const renderFeed = (feed: FeedSummary, isFavorite: boolean, isDragged = false) => (
    <FeedRow
      feed={feed}
      isFavorite={isFavorite}
      // In browsers, letting go of a dragged row also clicks it.
      onPress={() => isDragged || onFeedPress(feed.key)}
      onStarPress={() => toggleFavorite(feed.key)}
    />
  );

  // The provider surrounds the list because both cells and rows read the drag. An empty list has
  // three meanings: after a failure it offers a retry, without sections it is loading, and with
  // loaded but empty sections it shows no indicator.
  return (
    <RowDragProvider>
      <FlashList
        data={sections ? itemsOf(sections, isExpanded) : []}
        keyExtractor={keyOf}
        getItemType={item => item.kind}
        CellRendererComponent={DraggableCell}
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
          // Only favourites get this far. The move is reported once the dropped row has finished
          // its glide, and not at all if it landed where it began.
          return (
            <DraggableRow
              position={item.position}
              count={favoriteCount}
              onMove={position => void moveFavorite(item.feed.key, position)}
            >
              {isDragged => renderFeed(item.feed, true, isDragged)}
            </DraggableRow>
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
    </RowDragProvider>
  );
};
