/*
 * Joins paging, scroll-to-top and the empty message for the result tabs. `useWindow` takes the
 * loaded items and the search, and its result supplies the list's rows and query.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { useRef } from 'react';
import { PagedList, type PagedListProps } from '@/components/lists/PagedList';
import { useScrollToTop } from '@/components/lists/useScrollToTop';
import { type Growth, type LoadedPages, useWindow } from '@/components/lists/useWindow';
import { Empty } from '@/components/states/Empty';

/**
 * `query` is left out because it comes from the window; callers pass their search instead.
 */
type ResultListProps<Item> = Omit<PagedListProps<Item>, 'query'> & Growth & { search: LoadedPages };

/** The rows of a result tab: a growing window over the loaded pages. */
export const ResultList = <Item,>({ items, search, step, lookAhead, ...list }: ResultListProps<Item>) => {
  const shown = useWindow(items, search, { step, lookAhead });
  const ref = useRef<FlashListRef<Item>>(null);
  useScrollToTop(ref);
  // This tests the items and not the state of the search, so a caller that wants a loading view
  // has to return it before rendering this. The hooks stay above the return.
  if (!items.length) return <Empty icon="search" message={list.emptyMessage} />;
  return <PagedList {...list} {...shown} ref={ref} keyboardShouldPersistTaps="handled" />;
};
