/*
 * Shows a list of conversations with paging, an empty state and a footer, and prefetches what the
 * visible rows lead to. The screen passes in both the conversations and the query: the rows come
 * from the former, while the latter drives the placeholder, the footer and the loading of further
 * pages. Rows that stay in view long enough are reported to the prefetch hook, which asks for
 * their messages and, unless told to do little, for more.
 */
import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import type { ReactNode, Ref } from 'react';
import { StyleSheet } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { usePrefetchDirectQuibConversation } from '@/api/directQuibs/conversations';
import {
  usePrefetchDirectQuibConversationMessages,
  usePrefetchDirectQuibConversationRecentMessages,
} from '@/api/directQuibs/messages';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { PlaintextDirectQuibConversationListItem } from '@/components/directQuibs/inbox/PlaintextDirectQuibConversationListItem';
import { feedOnEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { FlashList } from '@/components/lists/FlashList';
import { NextPageFooter, type NextPageQuery } from '@/components/lists/NextPageFooter';
import { useEndReached } from '@/components/lists/useEndReached';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import { uniqueBy } from '@/utilities/uniqueBy';
import { ListPlaceholder, type ListQuery } from './ListPlaceholder';

type ConversationListProps = Partial<FlashListProps<DirectQuibConversation>> & {
  ref?: Ref<FlashListRef<DirectQuibConversation>>;
  /**
   * Undefined is treated as an empty list, so the placeholder shows and gets the query to tell the
   * cases apart.
   */
  conversations: readonly DirectQuibConversation[] | undefined;
  query: ListQuery & NextPageQuery & { hasNextPage: boolean };
  empty: ReactNode;
  /** What the screen has above the rows. */
  headerHeight?: number;
  borderStyle?: 'none' | 'bottom';
  shouldShowConversationTag?: boolean;
  /** For lists whose rows are less likely to be opened. */
  prefetchesLittle?: boolean;
};

const keyExtractor = ({ conversationId }: DirectQuibConversation) => conversationId;
/**
 * A row counts as visible once 15% of it has been in view for 250 ms, so rows that fly past in a
 * quick scroll prefetch nothing. It lives outside the component to remain the same object between
 * renders.
 */
const viewabilityConfig = { itemVisiblePercentThreshold: 15, minimumViewTime: 250 };
// A conversation that moves to the top must push the others down, not appear above the viewport.
const unanchored = { disabled: true };

/** Loads what the visible conversations need, so that they open without a wait. */
const usePrefetchVisible = (prefetchesLittle: boolean) => {
  const prefetchConversation = usePrefetchDirectQuibConversation();
  const prefetchMessages = usePrefetchDirectQuibConversationMessages();
  const prefetchRecentMessages = usePrefetchDirectQuibConversationRecentMessages();
  return ({ viewableItems }: { viewableItems: { item?: DirectQuibConversation }[] }) => {
    // An entry without an item yields an empty array, which `flatMap` drops.
    for (const conversationId of viewableItems.flatMap(({ item }) => item?.conversationId ?? [])) {
      // With `prefetchesLittle` this is the only request for a row, and its limit is left to the
      // prefetch function. Otherwise a row asks for 50 messages, then for the conversation and its
      // recent messages as well. None is awaited, so rows don't hold each other up.
      void prefetchMessages({ conversationId, limit: prefetchesLittle ? undefined : 50 });
      if (prefetchesLittle) continue;
      void prefetchConversation({ conversationId });
      void prefetchRecentMessages({ conversationId });
    }
  };
};

export const ConversationList = ({
  conversations,
  query,
  empty,
  headerHeight,
  borderStyle = 'bottom',
  shouldShowConversationTag = false,
  prefetchesLittle = false,
  ...listProps
}: ConversationListProps) => {
  const { zun } = useCurrentUser_UNSAFE();
  // A conversation that moved between two page requests is on both pages.
  const rows = uniqueBy(conversations ?? [], keyExtractor);
  const rowProps = useRowBoundaries({
    keyExtractor,
    renderItem: ({ item }: { item: DirectQuibConversation }) => (
      <PlaintextDirectQuibConversationListItem
        conversation={item}
        currentUserZun={zun}
        borderStyle={borderStyle}
        shouldShowConversationTag={shouldShowConversationTag}
      />
    ),
  });
  // Without the check on `hasNextPage`, reaching the end of the last page would ask for another
  // one.
  const { endProps } = useEndReached(rows, () => query.hasNextPage && query.fetchNextPage());
  const prefetchVisible = usePrefetchVisible(prefetchesLittle);
  // The order of the spreads decides who wins. A caller can replace `contentContainerStyle`, but
  // whatever stands after `listProps`, such as the data, the thresholds and the placeholder,
  // overrides the caller's value. A prop added for callers to change must therefore go before that
  // spread.
  return (
    <FlashList
      contentContainerStyle={styles.content}
      {...listProps}
      {...rowProps}
      {...endProps}
      data={rows}
      onEndReachedThreshold={feedOnEndReachedThreshold}
      viewabilityConfig={viewabilityConfig}
      onViewableItemsChanged={prefetchVisible}
      maintainVisibleContentPosition={unanchored}
      keyboardShouldPersistTaps="handled"
      ListEmptyComponent={
        <ListPlaceholder query={query} headerHeight={headerHeight}>
          {empty}
        </ListPlaceholder>
      }
      ListFooterComponent={query.isPending ? null : <NextPageFooter query={query} />}
    />
  );
};

/**
 * Lets the content fill the viewport when there are few rows or none, so that the placeholder has
 * the full height to lay itself out in.
 */
const styles = StyleSheet.create({ content: { flexGrow: 1 } });
