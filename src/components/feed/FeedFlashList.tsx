import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import type { ComponentType, Ref } from 'react';
import Animated, { type useAnimatedScrollHandler } from 'react-native-reanimated';
import type { MixedFeedItem } from '@/api/feed/feedPages';
import { FlashList } from '@/components/lists/FlashList';

export type FeedListRef = FlashListRef<MixedFeedItem>;
export type FeedListScrollHandler = ReturnType<typeof useAnimatedScrollHandler>;

type ListProps = Omit<FlashListProps<MixedFeedItem>, 'onScroll'> & { ref?: Ref<FeedListRef> };

const PlainList = FlashList as ComponentType<ListProps>;
const ListWithAnimatedScroll = Animated.createAnimatedComponent(
  FlashList as ComponentType<FlashListProps<MixedFeedItem>>,
) as unknown as ComponentType<ListProps & { onScroll: FeedListScrollHandler }>;

/** Uses the animated list only when there is a scroll handler to run on the UI thread. */
export const FeedFlashList = ({ onScroll, ...props }: ListProps & { onScroll?: FeedListScrollHandler }) =>
  onScroll ? <ListWithAnimatedScroll {...props} onScroll={onScroll} /> : <PlainList {...props} />;
