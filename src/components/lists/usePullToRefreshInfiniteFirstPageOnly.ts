import type { QueryKey } from '@tanstack/react-query';
import { useRefreshInfiniteFirstPageOnly } from '@/api/cache/pagedReaders';
import { usePullToRefreshInfinite } from './usePullToRefreshInfinite';

/** One pull makes one request, however many pages the list had grown to. */
export const usePullToRefreshInfiniteFirstPageOnly = (
  queryKey: QueryKey,
  refetch: () => Promise<unknown>,
  offset?: number,
) => usePullToRefreshInfinite({ refetch: useRefreshInfiniteFirstPageOnly(queryKey, refetch), offset });
