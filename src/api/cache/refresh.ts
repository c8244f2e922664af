/*
 * Judges from a query's cached state whether another request would come too soon. The hook applies
 * that check once after mounting and then calls `invalidate` with a short delay; it hands back the
 * initial value unchanged.
 */
import { type QueryClient, type QueryKey, type QueryState, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';

const defaultRecentlyFetchedThreshold = 3000;
const defaultRecentlyPrefetchedThreshold = 10_000;

/** Lets the screen settle before the request starts. */
const refreshDelay = 250;

type FetchedState = Pick<QueryState, 'status' | 'fetchStatus' | 'dataUpdatedAt'>;

export const wasQueryDataRecentlyFetched = ({
  state,
  threshold = defaultRecentlyFetchedThreshold,
}: {
  state: FetchedState | undefined;
  threshold?: number;
}) => {
  if (!state) return false;
  // A pending entry has no data to refresh and a running fetch brings new data, so the threshold
  // doesn't matter for either.
  if (state.status === 'pending' || state.fetchStatus === 'fetching') return true;
  // Exclusive bound: by default data aged 2999 ms is recent, data aged 3000 ms is not.
  return Date.now() - state.dataUpdatedAt < threshold;
};

export const checkIfRecentlyPrefetched = (queryClient: QueryClient, queryKey: QueryKey) =>
  wasQueryDataRecentlyFetched({
    state: queryClient.getQueryState(queryKey),
    threshold: defaultRecentlyPrefetchedThreshold,
  });

type RefreshOf<Value> = { initialValue: Value; invalidate: () => unknown; queryKey: QueryKey };

/** Refetches once on mount, unless the data was fetched recently. */
export const useQueryWithRefreshOnMount = <Value>({
  initialValue,
  invalidate,
  queryKey,
}: RefreshOf<Value>): Value => {
  const queryClient = useQueryClient();
  const wasChecked = useRef(false);
  useEffect(() => {
    // The effect has no dependency list and runs after every render, so this ref is what limits
    // the check to the first one. A later change of `queryKey` isn't checked.
    if (wasChecked.current) return;
    wasChecked.current = true;
    if (wasQueryDataRecentlyFetched({ state: queryClient.getQueryState(queryKey) })) return;
    setTimeout(invalidate, refreshDelay);
  });
  return initialValue;
};
