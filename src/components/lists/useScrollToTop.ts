import type { RefObject } from 'react';
import { useScrollsToTop } from '@/routing/scrollToTop';

type List = { scrollToOffset: (to: { offset: number; animated: boolean }) => void };

/** Pressing the selected tab again, or the pill of the list's page, scrolls the list to its top. */
export const useScrollToTop = (list: RefObject<List | null>) =>
  useScrollsToTop(list, () => list.current?.scrollToOffset({ offset: 0, animated: true }));
