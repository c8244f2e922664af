import { type RefObject, useEffect, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { FeedListRef } from './FeedFlashList';

/** In points, or "pending" until the caller has measured it. */
export type OpeningOffset = number | 'pending';

/** Scrolls the list to the offset once, and keeps it hidden until then so that it doesn't visibly jump. */
export const useOpeningOffset = (list: RefObject<FeedListRef | null>, offset: OpeningOffset = 0) => {
  const [isOpen, setIsOpen] = useState(offset === 0);
  const [listHeight, setListHeight] = useState(0);
  const isReady = offset !== 'pending' && listHeight > 0;

  useEffect(() => {
    if (isOpen || !isReady) return;
    // A frame later, so that the content has its minimum height.
    const frame = requestAnimationFrame(() => {
      list.current?.scrollToOffset({ offset, animated: false });
      setIsOpen(true);
    });
    return () => cancelAnimationFrame(frame);
  }, [isOpen, isReady, list, offset]);

  return {
    isHidden: !isOpen,
    /** A list can't scroll past its content, which is only a spinner at first. */
    minContentHeight: isReady ? listHeight + offset : undefined,
    onLayout:
      offset === 0 && isOpen
        ? undefined
        : ({ nativeEvent }: LayoutChangeEvent) => setListHeight(nativeEvent.layout.height),
  };
};
