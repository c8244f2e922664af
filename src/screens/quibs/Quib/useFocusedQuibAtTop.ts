import type { FlashListRef } from '@shopify/flash-list';
import { useLayoutEffect, useRef, useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, Platform } from 'react-native';
import type { ThreadListItem } from './threadList';

const layoutTime = 50;

/**
 * Opens a thread at its focused quib. The list starts with that quib, prepends the ancestors after layout,
 * and keeps it anchored until the user scrolls. Padding below the last reply lets a short thread scroll that
 * far.
 */
export const useFocusedQuibAtTop = (items: readonly ThreadListItem[]) => {
  const ref = useRef<FlashListRef<ThreadListItem>>(null);
  const [isPlaced, setIsPlaced] = useState(false);
  const [spaceBelow, setSpaceBelow] = useState(0);
  const anchorOffset = useRef<number | undefined>(0);
  const repetition = useRef<ReturnType<typeof setTimeout>>(undefined);

  const focusedIndex = items.findIndex(item => item.type === 'quib' && item.wrappedQuib.isFocused);
  const isCut = !isPlaced && focusedIndex > 0;

  const onCommitLayoutEffect = () => {
    const list = ref.current;
    const place = focusedIndex < 0 ? undefined : list?.getLayout(isCut ? 0 : focusedIndex);
    if (!list || !place) return;
    const below = list.getChildContainerDimensions().height - place.y;
    setSpaceBelow(Math.max(0, Math.floor(list.getWindowSize().height - below)));
    setIsPlaced(true);
    if (anchorOffset.current === undefined || anchorOffset.current === place.y) return;
    const scroll = () => {
      anchorOffset.current = place.y;
      list.scrollToOffset({ offset: place.y, animated: false });
    };
    scroll();
    // Android scrolls before it lays out the new rows, and then makes up for their height once more.
    clearTimeout(repetition.current);
    if (Platform.OS === 'android') repetition.current = setTimeout(scroll, layoutTime);
  };

  useLayoutEffect(() => {
    const offset = anchorOffset.current;
    // The list could scroll only as far as its former padding let it.
    if (offset && spaceBelow) ref.current?.scrollToOffset({ offset, animated: false });
  }, [spaceBelow]);

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { y } = nativeEvent.contentOffset;
    if (anchorOffset.current !== undefined && Math.abs(y - anchorOffset.current) > 2)
      anchorOffset.current = undefined;
  };

  return { ref, data: isCut ? items.slice(focusedIndex) : items, spaceBelow, onCommitLayoutEffect, onScroll };
};
