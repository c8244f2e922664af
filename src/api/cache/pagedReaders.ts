import { type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useLatest } from '@/utilities/hooks';
import { uniqueBy } from '@/utilities/uniqueBy';
import { cutToFirstPage, flattenPages, type StandardizedPage } from './pages';
import { usePurged } from './purged';

/**
 * Cuts a paged list back to its first page on mount. Call it before the reader: it runs during the first render, since
 * in an effect the long list would flash up.
 */
export const usePurgeOnMount = (queryKey: QueryKey, shouldPurge: boolean) => {
  const queryClient = useQueryClient();
  const { checkIfRecentlyPurged, markAsPurged } = usePurged();
  useState(() => {
    if (!shouldPurge || checkIfRecentlyPurged({ queryKey })) return;
    markAsPurged({ queryKey });
    cutToFirstPage(queryClient, queryKey);
  });
};

/** For pull-to-refresh: refetches only the first page instead of every loaded page. */
export const useRefreshInfiniteFirstPageOnly = <Outcome>(
  queryKey: QueryKey,
  refetch: () => Promise<Outcome>,
) => {
  const queryClient = useQueryClient();
  const latestKey = useLatest(queryKey);
  return () => {
    cutToFirstPage(queryClient, latestKey.current);
    return refetch();
  };
};

const flattenStandardized = flattenPages((page: StandardizedPage<unknown>) => page.items);

export const useFlatStandardizedPaginatedResults = <Item>({
  data,
  uniqBy,
}: {
  data: { pages: StandardizedPage<Item>[] } | undefined;
  uniqBy?: (item: Item) => unknown;
}): Item[] | undefined => {
  'use memo';
  const items = flattenStandardized(data) as Item[] | undefined;
  return items && uniqBy ? uniqueBy(items, uniqBy) : items;
};
