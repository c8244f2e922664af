import type { FlashListRef } from '@shopify/flash-list';
import { useRef } from 'react';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { PagedList, type PagedListProps } from '@/components/lists/PagedList';
import { useScrollToTop } from '@/components/lists/useScrollToTop';
import { Empty } from '@/components/states/Empty';
import { useWindow } from './useWindow';

type ResultListProps<Item> = Omit<PagedListProps<Item>, 'query'> & {
  search: {
    hasNextPage: boolean;
    isFetchNextPageError: boolean;
    fetchNextPage: () => unknown;
    refetch: () => unknown;
  };
  /** How many more rows show each time the end is reached. */
  step: number;
  lookAhead?: number;
};

/** The rows of a result tab: a growing window over the loaded pages. */
export const ResultList = <Item,>({ items, search, step, lookAhead, ...list }: ResultListProps<Item>) => {
  const { hasNextPage, isFetchNextPageError: hasFailed, fetchNextPage, refetch } = search;
  const { shown, showMore } = useWindow(items.length, () => hasFailed || fetchNextPage(), {
    step,
    lookAhead,
  });
  const ref = useRef<FlashListRef<Item>>(null);
  useScrollToTop(ref);
  if (!items.length) return <Empty icon="search" message={list.emptyMessage} />;
  return (
    <PagedList
      {...list}
      {...(hasFailed && { ListFooterComponent: <LoadFailureIndicator retry={fetchNextPage} /> })}
      ref={ref}
      items={items.slice(0, shown)}
      query={{ refetch, fetchNextPage: showMore, isFetchingNextPage: hasNextPage }}
      keyboardShouldPersistTaps="handled"
    />
  );
};
