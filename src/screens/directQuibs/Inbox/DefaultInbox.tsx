/*
 * Shows the inbox with its search row scrolled just out of sight, so that pulling down reveals it.
 * `DefaultInbox` reads the inbox through a held hook and hands it to `InboxList`, which passes
 * conversations, query state and filter on to the list and its header rows. The list's own height
 * is measured first, as both the minimum content height and the browser scroll depend on it.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { useScrollToTop } from '@/components/lists/useScrollToTop';
import { topBarHeight } from '@/components/screen/useTopBar';
import { Empty } from '@/components/states/Empty';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useDirectQuibs } from '@/directQuibs/DirectQuibsProvider';
import { heldWhileCovered } from '@/routing/heldWhileCovered';
import { ConversationList } from '../ConversationList';
import {
  filterRowHeight,
  InboxHeaderFilters,
  InboxHeaderRequestsPressable,
  InboxHeaderSearchPressable,
  searchRowHeight,
} from './inboxHeaderRows';
import { NewVersionAvailableDirectQuibsIndicator } from './NewVersionAvailableDirectQuibsIndicator';

const noConversations = 'No direct quibs';
/**
 * Keyed by the filter's value. Without a filter the plain `noConversations` text is used.
 */
const emptyTexts = {
  group: 'No group direct quibs',
  unread: 'No unread direct quibs',
  '1-1': noConversations,
};

/**
 * The list rests at 0 with the search row in view or at 48 with it hidden. As `snapToEnd` is off,
 * it scrolls freely beyond the last offset.
 */
const snapOffsets = [0, searchRowHeight];
const pastSearchRow = { x: 0, y: searchRowHeight };

const InboxList = ({ inbox }: { inbox: ReturnType<typeof useDirectQuibs> }) => {
  const { atoms } = useTheme();
  const { filter } = inbox;
  const list = useRef<FlashListRef<DirectQuibConversation>>(null);
  useScrollToTop(list);
  // Zero until the first layout. A height of 600 then makes the content at least 648, which leaves
  // exactly the 48 needed to hide the search row.
  const [height, setHeight] = useState(0);
  const isLaidOut = height > 0;

  // Browsers ignore `contentOffset`.
  useEffect(() => {
    // `isLaidOut` turns true once and stays so, because a reported 0 keeps the old height. Later
    // resizes therefore don't throw the reader back to the top.
    if (isLaidOut) list.current?.scrollToOffset({ offset: searchRowHeight, animated: false });
  }, [isLaidOut]);

  return (
    // A covered screen reports a height of 0 in browsers.
    <View style={atoms.flex1} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height || height)}>
      <ConversationList
        ref={list}
        conversations={inbox.conversations}
        query={inbox}
        headerHeight={topBarHeight + filterRowHeight}
        borderStyle="none"
        empty={<Empty justify="start" icon="mail" message={filter ? emptyTexts[filter] : noConversations} />}
        // Even a short list has to scroll far enough to hide the search row.
        contentContainerStyle={{ minHeight: height + searchRowHeight }}
        contentOffset={pastSearchRow}
        snapToOffsets={snapOffsets}
        snapToEnd={false}
        ListHeaderComponent={
          <>
            {!filter && <NewVersionAvailableDirectQuibsIndicator />}
            <InboxHeaderSearchPressable />
            <InboxHeaderFilters filter={filter} onFilterChange={inbox.setFilter} />
            {!filter && (
              <InboxHeaderRequestsPressable count={inbox.requestsCount} hasUnread={inbox.hasUnreadRequests} />
            )}
          </>
        }
      />
    </View>
  );
};

/**
 * Wrapped once at module level, so that each render calls the same hook.
 */
const useShownInbox = heldWhileCovered(useDirectQuibs);

export const DefaultInbox = () => {
  const inbox = useShownInbox();
  return <InboxList inbox={inbox} />;
};
