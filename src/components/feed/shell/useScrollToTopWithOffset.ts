import type { FlashListRef } from '@shopify/flash-list';
import type { RefObject } from 'react';
import { useScrollsToTop } from '@/routing/scrollToTop';

type List = Pick<FlashListRef<unknown>, 'getFirstItemOffset' | 'scrollToIndex'>;

/**
 * By its first row, a list goes a long way at one leap and scrolls the rest: rows in between could not be drawn in
 * time. What comes in above that row in the meantime doesn't push the list down.
 */
export const scrollToOffset = (list: List | null, offset: number) =>
  list?.scrollToIndex({ index: 0, animated: true, viewOffset: offset - list.getFirstItemOffset() });

/**
 * A second press on the selected tab scrolls the list to the offset, which counts as its top. Gives the function that
 * does so.
 */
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
