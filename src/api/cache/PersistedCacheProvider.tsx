import { type Query, type QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { type PropsWithChildren, useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { trackError } from '@/errors/trackError';
import { asyncStore } from '@/platform/asyncStore';
import { dropOldest } from './dropOldest';
import { createPersistedCopy } from './persistedCopy';
import { getPersistence } from './queryDefaults';

type Persistable = Pick<Query, 'queryKey' | 'state'>;

const mayBePersisted = ({ queryKey, state }: Persistable) =>
  state.data !== undefined && getPersistence(queryKey) !== 'never';

export const shouldDehydrateQuery = (query: Persistable) =>
  mayBePersisted(query) && (query.state.status === 'success' || getPersistence(query.queryKey) === 'always');

/**
 * An entry whose refetch failed keeps its last persisted value; otherwise one failed refresh would leave the
 * next offline launch with an empty feed.
 */
const persistPolicy = (query: Query) => {
  if (!mayBePersisted(query)) return 'never';
  return shouldDehydrateQuery(query) ? 'write' : 'keep';
};

const flushes = new WeakMap<QueryClient, () => Promise<void>>();

/** Writes pending changes now, for one that the user may restart the app to see. */
export const flushPersistedCache = async (queryClient: QueryClient) => flushes.get(queryClient)?.();

/** Starts restoring at module load, before the first render. */
export const persistQueryClient = (queryClient: QueryClient) => {
  const copy = createPersistedCopy({
    queryClient,
    store: asyncStore,
    persistPolicy,
    reportFailure: trackError,
  });
  flushes.set(queryClient, copy.flush);
  const restored = copy
    .restore()
    .catch(trackError)
    .then(() => {
      copy.subscribe();
      queryClient.removeQueries({ predicate: ({ queryKey }) => getPersistence(queryKey) === 'never' });
      dropOldest(queryClient);
    });
  return { restored, flush: copy.flush };
};

type PersistedCacheProviderProps = PropsWithChildren<{
  queryClient: QueryClient;
  persisted: ReturnType<typeof persistQueryClient>;
}>;

/** Provides the query client, and renders its children once the persisted cache is restored. */
export const PersistedCacheProvider = ({ queryClient, persisted, children }: PersistedCacheProviderProps) => {
  const [isRestored, setIsRestored] = useState(false);

  useEffect(() => {
    persisted.restored.then(() => setIsRestored(true));
    const subscription = AppState.addEventListener('change', state => {
      if (state !== 'active') persisted.flush();
    });
    return () => subscription.remove();
  }, [persisted]);

  return <QueryClientProvider client={queryClient}>{isRestored && children}</QueryClientProvider>;
};
