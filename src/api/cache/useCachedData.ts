import {
  hashKey,
  type QueryClient,
  type QueryKey,
  QueryObserver,
  useQueryClient,
} from '@tanstack/react-query';
import { useEffect, useSyncExternalStore } from 'react';

type Readers = Map<string, Set<() => void>>;

const readersOf = new WeakMap<QueryClient, Readers>();

const createReaders = (queryClient: QueryClient) => {
  const readers: Readers = new Map();
  queryClient.getQueryCache().subscribe(({ type, query }) => {
    if (type !== 'updated' && type !== 'removed') return;
    for (const lookAgain of readers.get(query.queryHash) ?? []) lookAgain();
  });
  readersOf.set(queryClient, readers);
  return readers;
};

const useEntryData = <Data>(queryClient: QueryClient, queryHash: string) => {
  const subscribe = (lookAgain: () => void) => {
    const readers = readersOf.get(queryClient) ?? createReaders(queryClient);
    const ofEntry = readers.get(queryHash) ?? new Set();
    readers.set(queryHash, ofEntry.add(lookAgain));
    return () => {
      ofEntry.delete(lookAgain);
      if (!ofEntry.size) readers.delete(queryHash);
    };
  };
  return useSyncExternalStore(
    subscribe,
    () => queryClient.getQueryCache().get(queryHash)?.state.data as Data | undefined,
  );
};

/**
 * Reads cached data without fetching or retaining it; only for entries that are never garbage-collected. All
 * callers share one subscription, so hundreds of rows can read the same entry.
 */
export const useCachedData = <Data>(queryKey: QueryKey) =>
  useEntryData<Data>(useQueryClient(), hashKey(queryKey));

/**
 * Like `useCachedData`, but the entry is not garbage collected while the caller is mounted. Much cheaper per render
 * than a disabled `useQuery`, and it creates no empty entry for a record that was never cached.
 */
export const useRetainedData = <Data>(queryKey: QueryKey) => {
  const queryClient = useQueryClient();
  const queryHash = hashKey(queryKey);
  const data = useEntryData<Data>(queryClient, queryHash);
  useEffect(() => {
    const query = data !== undefined && queryClient.getQueryCache().get(queryHash);
    if (!query) return;
    // An observer overwrites the entry's options, so pass them on: they may hold another reader's fetcher.
    const options = { ...query.options, queryKey: query.queryKey, enabled: false };
    return new QueryObserver(queryClient, options).subscribe(() => {});
  }, [queryClient, queryHash, data]);
  return data;
};
