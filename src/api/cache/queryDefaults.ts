import {
  type DefaultOptions,
  notifyManager,
  type QueryClient,
  type QueryKey,
  type QueryObserverOptions,
} from '@tanstack/react-query';
import { isVellomireApiError } from '@/api/client/apiErrors';

/** Views hear of a change before the next frame; by default they would wait for a timer. */
notifyManager.setScheduler(queueMicrotask);

/** Timers overflow above this and fire at once. */
const longestTimer = 2_147_483_647;

/**
 * By default an entry is persisted after each successful fetch. `never` is for private data, since the copy is stored
 * in the clear, and for data that would be wrong rather than merely old. `always` also writes after a failed refetch.
 */
type Persistence = 'never' | 'always';

export type FamilyOptions = Pick<
  QueryObserverOptions,
  'staleTime' | 'gcTime' | 'structuralSharing' | 'retry' | 'refetchOnMount'
> & { staleTime?: number; gcTime?: number; persist?: Persistence };

const limited = (milliseconds: number | undefined) =>
  milliseconds === undefined || milliseconds <= longestTimer
    ? milliseconds
    : milliseconds >= Number.MAX_SAFE_INTEGER
      ? Number.POSITIVE_INFINITY
      : longestTimer;

type QueryDefaults = { queryKey: QueryKey; options: FamilyOptions };

const registered: QueryDefaults[] = [];
/** One in the app: families are loaded when they are first used, most of them after the cache was made. */
const queryClients = new Set<QueryClient>();

/** By family name, the first part of a key. */
const persistenceByFamily = new Map<unknown, Persistence>();

export const getPersistence = ([family]: QueryKey) => persistenceByFamily.get(family);

/**
 * Sets a family's options for every entry whose key begins with the given one, also for those restored from
 * the persisted copy, which no reader has described yet.
 */
export const registerQueryDefaults = (queryKey: QueryKey, options: FamilyOptions) => {
  const { staleTime, gcTime, persist, ...others } = options;
  const given = Object.entries({ ...others, staleTime: limited(staleTime), gcTime: limited(gcTime) });
  const defaults: QueryDefaults = {
    queryKey,
    options: Object.fromEntries(given.filter(([, value]) => value !== undefined)),
  };
  registered.push(defaults);
  if (persist) persistenceByFamily.set(queryKey[0], persist);
  for (const queryClient of queryClients) {
    queryClient.setQueryDefaults(queryKey, defaults.options);
    // Families load lazily, so entries that an earlier build persisted may have been restored by now.
    if (persist === 'never') queryClient.removeQueries({ queryKey: queryKey.slice(0, 1) });
  }
};

/**
 * The client has repeated a read that timed out already: nobody should look at a spinner for minutes. One that was
 * called off belongs to an account that is gone.
 */
const isWorthRepeating = (error: unknown) =>
  !isVellomireApiError(error) || !(error.hasTimedOut || error.wasAborted);

/** Reads never wait for a connection: they fail, so that a view can offer to try again. */
export const defaultOptions: DefaultOptions = {
  queries: {
    networkMode: 'always',
    retry: (failures, error) => failures < 3 && isWorthRepeating(error),
    staleTime: 180_000,
    gcTime: 600_000,
    refetchOnMount: true,
    refetchOnWindowFocus: false,
    refetchOnReconnect: false,
    refetchInterval: false,
  },
  mutations: { networkMode: 'always' },
};

export const applyQueryDefaults = (queryClient: QueryClient) => {
  queryClients.add(queryClient);
  for (const { queryKey, options } of registered) queryClient.setQueryDefaults(queryKey, options);
};
