import type { FlashListRef } from '@shopify/flash-list';
import {
  type ReactElement,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { Keyboard, Platform, StyleSheet, useWindowDimensions, View } from 'react-native';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { FlashList } from '@/components/lists/FlashList';
import { ListFooter } from '@/components/lists/ListFooter';
import { useRowBoundaries } from '@/components/lists/useRowBoundaries';
import { sizes } from '@/components/theme/sizes';
import { useExactAnchoring } from '@/platform/useExactAnchoring';
import { runWhenIdle } from '@/utilities/scheduling';
import { useIsWatched } from '../../useOnInboxChange';
import { useDirectQuibsConversationMessages } from '../MessagesProvider';
import { DirectQuibMessageContainer } from '../message/DirectQuibMessageContainer';
import type { Chat } from '../message/useChat';
import { indexOfMessage, type MessageRow } from './messageRows';
import { ScrollDownPressable } from './ScrollDownPressable';
import { distanceToEnd, type ScrollPosition } from './scrollPosition';
import { useArrival } from './useArrival';
import { useFollowEnd } from './useFollowEnd';

export type ListHandle = {
  scrollToEnd: (immediately?: boolean) => void;
  /** False if the message isn't in the list. */
  scrollToMessage: (messageId: string) => boolean;
};

/** How many screens before an edge the next page is requested. */
const pagingScreens = 1.5;

const settledDrawDistance = 250;
/** Android only reports a keyboard that has already appeared. */
const keyboardShows = Platform.OS === 'android' ? 'keyboardDidShow' : 'keyboardWillShow';

const fromBottom = { startRenderingFromBottom: true };
const keyExtractor = (row: MessageRow) => row.message.messageId;
const getItemType = ({ message }: MessageRow) => (message.type === 'text' ? 'text' : 'line');

/** The end of the loaded messages. Its height is fixed: the list doesn't hold its place when the header's changes. */
const Edge = ({ hasMore }: { hasMore: boolean }) => {
  const { messages, isError, isLoading, lacksFirstPage, retry } = useDirectQuibsConversationMessages();
  // A new conversation has nothing that could have failed to load.
  const hasFailed = isError && !isLoading && (lacksFirstPage || messages.length > 0);
  return (
    <View style={styles.edge}>
      {hasFailed ? (
        <LoadFailureIndicator retry={retry} />
      ) : (
        <ListFooter isLoading={hasMore || lacksFirstPage} />
      )}
    </View>
  );
};

const usePaging = () => {
  const { isLoading, isError, hasOlderMessages, hasNewerMessages, fetchOlderMessages, fetchNewerMessages } =
    useDirectQuibsConversationMessages();
  return (position: ScrollPosition) => {
    // After a failure only "Retry" asks again.
    if (isLoading || isError || !position.viewportHeight || !position.contentHeight) return;
    const reach = pagingScreens * position.viewportHeight;
    const wantsOlder = hasOlderMessages && position.offset < reach;
    const wantsNewer = hasNewerMessages && distanceToEnd(position) < reach;
    if (wantsNewer && !(wantsOlder && position.offset < distanceToEnd(position))) fetchNewerMessages();
    else if (wantsOlder) fetchOlderMessages();
  };
};

type MessageListProps = { ref: Ref<ListHandle>; rows: MessageRow[]; chat: Chat; disclaimer?: ReactElement };

/** One stretch of the conversation, oldest message at the top. */
export const MessageList = ({ ref, rows: allRows, chat, disclaimer }: MessageListProps) => {
  const {
    stretch,
    isLoading,
    hasOlderMessages,
    hasNewerMessages,
    refetchFullConversation,
    shouldRenderUnreadMarkerMessageId: markerId,
  } = useDirectQuibsConversationMessages();
  const { height: windowHeight } = useWindowDimensions();
  const isWatched = useIsWatched();
  const list = useRef<FlashListRef<MessageRow>>(null);
  useExactAnchoring(list);
  const { rows, hasHiddenRows, onLoad, glideTo } = useArrival(list, allRows);
  // The rows outside the viewport wait until those inside it are painted.
  const [drawDistance, setDrawDistance] = useState(0);
  const openingIndex = indexOfMessage(rows, stretch.opensAt);
  // The list opens at a row's top, which would leave a disclaimer below the last row out of view.
  const endParams = disclaimer && { viewOffset: windowHeight };
  const loadPage = usePaging();
  const loadNearEdge = (position: ScrollPosition) => {
    // Until the last page is shown, the list still looks as if it needed one.
    if (!hasHiddenRows) loadPage(position);
  };
  const { isFarFromEnd, scrollToEnd, stopFollowing, leaveEnd, getPosition, followProps } = useFollowEnd(
    list,
    {
      opensAtEnd: openingIndex === -1,
      endsWithNewest: !hasNewerMessages,
      onMove: loadNearEdge,
    },
  );

  const scrollToMessage = (messageId: string) => {
    const index = indexOfMessage(rows, messageId);
    if (index === -1) return false;
    const arrive = leaveEnd();
    void glideTo(index).then(hasArrived => hasArrived && arrive());
    return true;
  };
  useImperativeHandle(ref, () => ({
    scrollToEnd: always => scrollToEnd({ always, animated: !always }),
    scrollToMessage,
  }));

  const resumePaging = useEffectEvent(() => loadNearEdge(getPosition()));
  useEffect(() => {
    if (!isLoading && !hasHiddenRows) resumePaging();
  }, [isLoading, hasHiddenRows]);

  // Messages that arrive behind another screen must not carry the first unread one out of view.
  const stayAtMarker = useEffectEvent(() => !isWatched && stopFollowing());
  useEffect(() => {
    if (markerId) stayAtMarker();
  }, [markerId]);

  const onKeyboardShown = useEffectEvent(() => scrollToEnd());
  useEffect(() => {
    if (!isWatched) return;
    const subscription = Keyboard.addListener(keyboardShows, () => onKeyboardShown());
    return () => subscription.remove();
  }, [isWatched]);

  const rowProps = useRowBoundaries<MessageRow>({
    keyExtractor,
    getItemType,
    renderItem: ({ item }) => <DirectQuibMessageContainer row={item} chat={chat} />,
  });

  return (
    <>
      <FlashList
        {...rowProps}
        {...followProps}
        ref={list}
        testID="messages"
        data={rows}
        drawDistance={drawDistance}
        onLoad={() => {
          void onLoad();
          runWhenIdle(() => setDrawDistance(settledDrawDistance));
        }}
        initialScrollIndex={openingIndex === -1 ? undefined : openingIndex}
        initialScrollIndexParams={openingIndex === -1 ? endParams : { viewOffset: -windowHeight / 3 }}
        maintainVisibleContentPosition={fromBottom}
        keyboardShouldPersistTaps="handled"
        onMomentumScrollBegin={Keyboard.dismiss}
        ListHeaderComponent={<Edge hasMore={hasOlderMessages} />}
        ListFooterComponent={
          hasNewerMessages ? (
            // Room for the coming page, so that a short stretch can scroll and its rows stay put.
            <View style={{ height: windowHeight / 2 }}>
              <Edge hasMore />
            </View>
          ) : (
            disclaimer
          )
        }
      />
      {(hasNewerMessages || isFarFromEnd) && (
        <ScrollDownPressable
          onPress={hasNewerMessages ? refetchFullConversation : () => scrollToEnd({ always: true })}
        />
      )}
    </>
  );
};

const styles = StyleSheet.create({ edge: { height: sizes.s20, justifyContent: 'center' } });
