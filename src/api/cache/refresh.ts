import { type QueryClient, type QueryKey, type QueryState, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { useLatest } from '@/utilities/hooks';

export const defaultRecentlyFetchedThreshold = 3000;
export const defaultRecentlyPrefetchedThreshold = 10_000;
const recentOnFocusThreshold = 60_000;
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
  if (state.status === 'pending' || state.fetchStatus === 'fetching') return true;
  return Date.now() - state.dataUpdatedAt < threshold;
};

export const checkIfRecentlyPrefetched = (queryClient: QueryClient, queryKey: QueryKey) =>
  wasQueryDataRecentlyFetched({
    state: queryClient.getQueryState(queryKey),
    threshold: defaultRecentlyPrefetchedThreshold,
  });

export const useCheckIfRecentlyPrefetched = () => {
  const queryClient = useQueryClient();
  return ({ queryKey }: { queryKey: QueryKey }) => checkIfRecentlyPrefetched(queryClient, queryKey);
};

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
    if (wasChecked.current) return;
    wasChecked.current = true;
    if (wasQueryDataRecentlyFetched({ state: queryClient.getQueryState(queryKey) })) return;
    setTimeout(invalidate, refreshDelay);
  });
  return initialValue;
};

/** Refetches each time the screen regains focus, unless the data was fetched recently. */
export const useQueryWithRefreshOnFocus = <Value>({
  initialValue,
  invalidate,
  queryKey,
  isFocused,
}: RefreshOf<Value> & { isFocused: boolean }): Value => {
  const queryClient = useQueryClient();
  const latest = useLatest({ refresh: invalidate, queryKey });
  const keyText = JSON.stringify(queryKey);
  // biome-ignore lint/correctness/useExhaustiveDependencies: check again when the key changes while focused
  useEffect(() => {
    if (!isFocused) return;
    const { refresh, queryKey } = latest.current;
    if (wasQueryDataRecentlyFetched({ state: queryClient.getQueryState(queryKey) })) return;
    setTimeout(refresh, refreshDelay);
  }, [isFocused, keyText, queryClient, latest]);
  return initialValue;
};

export const useRefreshOnFocusWhenCondition = ({
  queryKey,
  refetch,
  isFocused,
  condition,
}: {
  queryKey: QueryKey;
  refetch: () => unknown;
  isFocused: boolean;
  condition: boolean;
}) => {
  const queryClient = useQueryClient();
  const wasFocused = useRef(isFocused);
  useEffect(() => {
    const gainedFocus = isFocused && !wasFocused.current;
    wasFocused.current = isFocused;
    if (!gainedFocus || !condition) return;
    const state = queryClient.getQueryState(queryKey);
    if (wasQueryDataRecentlyFetched({ state, threshold: recentOnFocusThreshold })) return;
    setTimeout(refetch, refreshDelay);
  });
};
