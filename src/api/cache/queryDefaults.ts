import {
  type DefaultOptions,
  notifyManager,
  type QueryClient,
  type QueryKey,
  type QueryObserverOptions,
} from '@tanstack/react-query';
import { isMissing, isRefusal, isVellomireApiError } from '@/api/client/apiErrors';

/** Notify observers before the next frame; the default scheduler waits for a timer. */
notifyManager.setScheduler(queueMicrotask);

/** Timers overflow above 2_147_483_647 and fire at once. The library adds a millisecond to stale times. */
const maxTimerDelay = 2_147_483_646;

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
  milliseconds === undefined || milliseconds <= maxTimerDelay
    ? milliseconds
    : milliseconds >= Number.MAX_SAFE_INTEGER
      ? Number.POSITIVE_INFINITY
      : maxTimerDelay;

type QueryDefaults = { queryKey: QueryKey; options: FamilyOptions };

const registered: QueryDefaults[] = [];
/** One in the app. Families load lazily, mostly after the client was created. */
const queryClients = new Set<QueryClient>();

/** By family name, the first part of a key. */
const persistenceByFamily = new Map<unknown, Persistence>();

export const getPersistence = ([family]: QueryKey) => persistenceByFamily.get(family);

/**
 * Sets a family's defaults for every entry under the key prefix, including restored entries that have no
 * observer yet.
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

/** Don't retry timeouts (the API client already has), aborted requests (their account has signed out) or a 404. */
const shouldRetry = (error: unknown) =>
  !isVellomireApiError(error) || !(error.hasTimedOut || error.wasAborted || isMissing(error));

const defaultRetry = (failures: number, error: unknown) => failures < 3 && shouldRetry(error);

/** For reads by POST, which the API client doesn't repeat after a time-out. */
export const retryTimeoutOnce = (failures: number, error: unknown) =>
  defaultRetry(failures, error) || (failures === 0 && isVellomireApiError(error) && error.hasTimedOut);

/** For callers that try again themselves: each of their attempts would wait for all retries of a refused request. */
export const retryUnlessRefused = (failures: number, error: unknown) =>
  defaultRetry(failures, error) && !isRefusal(error);

const defaultStaleTime = 180_000;

/** Queries fail instead of pausing while offline, so that the UI can offer a retry. */
export const defaultOptions: DefaultOptions = {
  queries: {
    networkMode: 'always',
    retry: defaultRetry,
    staleTime: defaultStaleTime,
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
