import type { FlashListRef } from '@shopify/flash-list';
import { useRef, useState } from 'react';
import type { ThreadListItem } from './threadList';

/**
 * Lets a thread open at its focused quib. The list begins with that quib; what stands before it is added as soon as
 * it has its place, which the list then keeps. The space below the last reply lets a short thread scroll that far.
 */
export const useFocusedQuibAtTop = (items: readonly ThreadListItem[]) => {
  const ref = useRef<FlashListRef<ThreadListItem>>(null);
  const [isPlaced, setIsPlaced] = useState(false);
  const [spaceBelow, setSpaceBelow] = useState(0);

  const focusedIndex = items.findIndex(item => item.type === 'quib' && item.wrappedQuib.isFocused);
  const isCut = !isPlaced && focusedIndex > 0;

  const onCommitLayoutEffect = () => {
    const place = focusedIndex < 0 ? undefined : ref.current?.getLayout(isCut ? 0 : focusedIndex);
    if (!ref.current || !place) return;
    const below = ref.current.getChildContainerDimensions().height - place.y;
    setSpaceBelow(Math.max(0, Math.floor(ref.current.getWindowSize().height - below)));
    setIsPlaced(true);
  };
  return { ref, data: isCut ? items.slice(focusedIndex) : items, spaceBelow, onCommitLayoutEffect };
};
