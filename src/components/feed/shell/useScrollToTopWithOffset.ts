import { type RefObject, useImperativeHandle, useRef } from 'react';
import { useScrollsToTop } from '@/routing/scrollToTop';

type List = { scrollToOffset: (place: { offset: number; animated?: boolean }) => void };

/** A second press on the selected tab scrolls the list to the offset, which counts as its top. */
export const useScrollToTopWithOffset = (
  list: RefObject<List | null>,
  offset: number,
  callback?: () => void,
) => {
  const target = useRef<{ scrollToTop: () => void }>(null);
  useImperativeHandle(target, () => ({
    scrollToTop: () => {
      list.current?.scrollToOffset({ offset, animated: true });
      callback?.();
    },
  }));
  useScrollsToTop(target);
};
