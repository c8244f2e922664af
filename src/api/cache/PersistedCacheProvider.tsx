import { type Query, type QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { type PropsWithChildren, useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { trackError } from '@/errors/trackError';
import { asyncStore } from '@/platform/asyncStore';
import { readStoredAccount, writeAs } from '@/storage/storedAccount';
import { dropOldest } from './dropOldest';
import { createPersistedCopy } from './persistedCopy';
import { getPersistence } from './queryDefaults';
import type { TextStore } from './storedTexts';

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

/** Takes nothing once the device stores another account's data. */
const storeOf = (address: string | null): TextStore => ({
  ...asyncStore,
  multiSet: texts => writeAs(address, () => asyncStore.multiSet(texts)),
  multiRemove: keys => writeAs(address, () => asyncStore.multiRemove(keys)),
});

type Persisting = {
  write: () => void;
  flush: () => Promise<void>;
  setOwner: (address: string | null) => void;
};

const persisting = new WeakMap<QueryClient, Persisting>();

/**
 * For after a write. A browser gives a page that is reloaded no time to store anything, and the next start would
 * take what the write has changed for fresh.
 */
export const persistChanges = (queryClient: QueryClient) => persisting.get(queryClient)?.write();

/** Writes pending changes now, for one that the user may restart the app to see. */
export const flushPersistedCache = async (queryClient: QueryClient) => persisting.get(queryClient)?.flush();

/** Call when the cache begins to hold this account's data. Until then, what it holds isn't persisted for it. */
export const setCacheOwner = (queryClient: QueryClient, address: string) =>
  persisting.get(queryClient)?.setOwner(address);

/** Starts restoring at module load, before the first render. */
export const persistQueryClient = (queryClient: QueryClient) => {
  let owner: string | null = null;
  let store = storeOf(owner);
  const setOwner = (address: string | null) => {
    if (address === owner) return;
    owner = address;
    store = storeOf(owner);
  };
  const copy = createPersistedCopy({
    queryClient,
    getStore: () => store,
    persistPolicy,
    reportFailure: trackError,
  });
  persisting.set(queryClient, { write: copy.write, flush: copy.flush, setOwner });
  // The owner comes first: if another tab changes the account in between, the key won't match it.
  const restored = readStoredAccount()
    .then(setOwner)
    .then(copy.restore)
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
