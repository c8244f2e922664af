import { useState } from 'react';

export type LoadedPages = {
  refetch: () => Promise<unknown>;
  fetchNextPage: () => unknown;
  hasNextPage: boolean;
  isFetching: boolean;
  isFetchNextPageError: boolean;
};

export type Growth = {
  /** How many items show at first, and how many more each time the list's end is reached. */
  step?: number;
  /** How many items before the end of the loaded ones the next page is requested. */
  lookAhead?: number;
};

/** Shows a query's loaded items a few at a time. Give the result to a `PagedList`. */
export const useWindow = <Item>(
  loaded: readonly Item[],
  { refetch, fetchNextPage, hasNextPage, isFetching, isFetchNextPageError }: LoadedPages,
  { step = 5, lookAhead = 0 }: Growth = {},
) => {
  const [size, setSize] = useState(step);
  const hasFailed = isFetchNextPageError && !isFetching;
  const showMore = () => {
    const grown = Math.min(size, loaded.length) + step;
    setSize(grown);
    if (grown + lookAhead >= loaded.length) void fetchNextPage();
  };
  return {
    // The same array once all are shown: a copy would make the list report its end again.
    items: size < loaded.length ? loaded.slice(0, size) : loaded,
    query: {
      refetch,
      fetchNextPage: showMore,
      isFetchingNextPage: hasNextPage && !hasFailed,
      isFetchNextPageError: hasFailed,
    },
  };
};
