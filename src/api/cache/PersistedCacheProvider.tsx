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
 * An entry whose refetch failed stays in the copy as it was last written: a start without a connection would
 * otherwise find an empty feed after one failed refresh.
 */
const judge = (query: Query) => {
  if (!mayBePersisted(query)) return 'never';
  return shouldDehydrateQuery(query) ? 'write' : 'keep';
};

/** Restores the copy as soon as the module that owns the cache is loaded, ahead of the first drawing. */
export const persistQueryClient = (queryClient: QueryClient) => {
  const copy = createPersistedCopy({ queryClient, store: asyncStore, judge, reportFailure: trackError });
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

/** Makes the cache reachable, and holds back what lies below until the persisted copy is in it. */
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
