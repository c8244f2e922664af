import { hashKey, type QueryClient, type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useSyncExternalStore } from 'react';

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

/**
 * What the cache holds under a key, for entries that are never dropped: nothing here fetches them or keeps them. All
 * readers share one subscription, so that hundreds of rows may read the same entry.
 */
export const useCachedData = <Data>(queryKey: QueryKey): Data | undefined => {
  const queryClient = useQueryClient();
  const queryHash = hashKey(queryKey);
  const subscribe = (lookAgain: () => void) => {
    const readers = readersOf.get(queryClient) ?? createReaders(queryClient);
    const ofEntry = readers.get(queryHash) ?? new Set();
    readers.set(queryHash, ofEntry.add(lookAgain));
    return () => void ofEntry.delete(lookAgain);
  };
  return useSyncExternalStore(
    subscribe,
    () => queryClient.getQueryCache().get(queryHash)?.state.data as Data | undefined,
  );
};
