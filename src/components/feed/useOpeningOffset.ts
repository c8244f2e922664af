import { type RefObject, useEffect, useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import type { FeedListRef } from './FeedFlashList';

/** In points, or "pending" until the caller has measured it. */
export type OpeningOffset = number | 'pending';

/**
 * Scrolls the list to the offset once, and keeps it hidden until then so that it doesn't visibly jump. If the offset
 * becomes 0 later, there is something to see at the top, and a list that hasn't been scrolled returns there.
 */
export const useOpeningOffset = (list: RefObject<FeedListRef | null>, offset: OpeningOffset = 0) => {
  const [openedAt, setOpenedAt] = useState(offset === 0 ? 0 : undefined);
  const [listHeight, setListHeight] = useState(0);
  const isReady = offset !== 'pending' && listHeight > 0;
  const isDue = isReady && (openedAt === undefined || (offset === 0 && openedAt > 0));

  useEffect(() => {
    if (!isDue) return;
    // A frame later, so that the content has its minimum height.
    const frame = requestAnimationFrame(() => {
      const moved = openedAt && Math.abs((list.current?.getAbsoluteLastScrollOffset() ?? 0) - openedAt);
      if (!moved || moved < 2) list.current?.scrollToOffset({ offset, animated: false });
      setOpenedAt(offset);
    });
    return () => cancelAnimationFrame(frame);
  }, [isDue, openedAt, list, offset]);

  return {
    isHidden: openedAt === undefined,
    /** A list can't scroll past its content, which is only a spinner at first. */
    minContentHeight: isReady ? listHeight + offset : undefined,
    onLayout:
      openedAt === 0
        ? undefined
        : ({ nativeEvent }: LayoutChangeEvent) => setListHeight(nativeEvent.layout.height),
  };
};
