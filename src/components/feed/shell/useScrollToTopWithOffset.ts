import type { FlashListRef } from '@shopify/flash-list';
import type { RefObject } from 'react';
import { useScrollsToTop } from '@/routing/scrollToTop';

type List = Pick<FlashListRef<unknown>, 'getFirstItemOffset' | 'scrollToIndex'>;

/**
 * Scrolling by index jumps most of the distance, skipping rows that couldn't render in time, and isn't thrown
 * off by rows prepended meanwhile.
 */
export const scrollToOffset = (list: List | null, offset: number) =>
  list?.scrollToIndex({ index: 0, animated: true, viewOffset: offset - list.getFirstItemOffset() });

/** Pressing the selected tab again scrolls the list to the offset. Returns the scroll function. */
export const useScrollToTopWithOffset = (
  list: RefObject<List | null>,
  offset: number,
  callback?: () => void,
) => {
  const scrollToTop = () => {
    void scrollToOffset(list.current, offset);
    callback?.();
  };
  useScrollsToTop(list, scrollToTop);
  return scrollToTop;
};
