import { type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { FeedListRef } from './FeedFlashList';

/** In points, or "pending" until the caller has measured it. */
export type OpeningOffset = number | 'pending';

/** From the first row. Unlike the offset, it stays the same when the header above the rows grows. */
const getDistance = (list: FeedListRef) => list.getAbsoluteLastScrollOffset() - list.getFirstItemOffset();

/**
 * Scrolls the list to the offset once, and keeps it hidden until then so that it doesn't visibly jump. If the offset
 * becomes 0 later, there is something to see at the top, and a list that hasn't been scrolled glides there.
 */
export const useOpeningOffset = (list: RefObject<FeedListRef | null>, offset: OpeningOffset = 0) => {
  const [opensAtTop] = useState(offset === 0);
  const [isOpen, setIsOpen] = useState(opensAtTop);
  const [listHeight, setListHeight] = useState(0);
  const openedAt = useRef<number>(undefined);
  const isReady = offset !== 'pending' && listHeight > 0;

  useEffect(() => {
    if (isOpen || !isReady) return;
    // A frame later, so that the content has its minimum height.
    const frame = requestAnimationFrame(() => {
      list.current?.scrollToOffset({ offset, animated: false });
      if (offset > 0 && list.current) openedAt.current = offset - list.current.getFirstItemOffset();
      setIsOpen(true);
    });
    return () => cancelAnimationFrame(frame);
  }, [isOpen, isReady, list, offset]);

  // Before the paint in which the header grows.
  useLayoutEffect(() => {
    if (offset !== 0 || !list.current || openedAt.current === undefined) return;
    const scrolled = getDistance(list.current) - openedAt.current;
    openedAt.current = undefined;
    if (scrolled < -1) return;
    // Where the rows don't move.
    list.current.scrollToOffset({ offset: list.current.getAbsoluteLastScrollOffset(), animated: false });
    if (scrolled < 1) list.current.scrollToOffset({ offset, animated: true });
  }, [list, offset]);

  return {
    isHidden: !isOpen,
    /** A list can't scroll past its content, which is only a spinner at first. */
    minContentHeight: isReady ? listHeight + offset : undefined,
    onLayout: opensAtTop
      ? undefined
      : ({ nativeEvent }: LayoutChangeEvent) => setListHeight(nativeEvent.layout.height),
  };
};
