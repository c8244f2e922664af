import { hashKey, hydrate, type Query, type QueryClient } from '@tanstack/react-query';
import { serverDataPrefix as anyVersion } from '@/storage/storedAccount';
import { findOldest } from './dropOldest';
import { isPagedData } from './pages';
import {
  createTextWriter,
  deserialize,
  isTooLong,
  readTexts,
  serialize,
  splitText,
  type TextStore,
  type TextWriter,
} from './storedTexts';

const entryPrefix = `${anyVersion}5|entry|`;
const partPrefix = `${anyVersion}5|part|`;
const pauseBeforeWriting = 2000;
/** Every start reads them all. The others load again once somebody scrolls there. */
const maxStoredPages = 10;

/** The storage keys of a value's chunks. */
type Parts = readonly string[];

type StoredEntry = Pick<Query, 'queryKey'> & {
  queryType?: 'infinite';
  state: Pick<Query['state'], 'data' | 'dataUpdatedAt' | 'dataUpdateCount' | 'isInvalidated'>;
  /** List pages are stored separately, so that a new page doesn't rewrite all the others. */
  pages?: Parts[];
};

/** The separately stored values of an entry, and their storage keys. */
type StoredParts = Map<unknown, Parts>;

/** Fallback lifetime: the family that sets an entry's `gcTime` may only load later, with its screen. */
const restoredRetention = 3_600_000;

const restoreQuery = (
  queryClient: QueryClient,
  queryHash: string,
  { state, queryKey, queryType }: StoredEntry,
) => {
  if (hashKey(queryKey) !== queryHash) throw new Error('Not an entry of this cache');
  hydrate(
    queryClient,
    {
      queries: [
        {
          queryKey,
          queryHash,
          queryType,
          dehydratedAt: state.dataUpdatedAt,
          state: {
            ...state,
            status: 'success',
            fetchStatus: 'idle',
            error: null,
            errorUpdateCount: 0,
            errorUpdatedAt: 0,
            fetchFailureCount: 0,
            fetchFailureReason: null,
            fetchMeta: null,
          },
        },
      ],
    },
    { defaultOptions: { queries: { gcTime: restoredRetention, ...queryClient.getQueryDefaults(queryKey) } } },
  );
};

type PersistedCopyOptions = {
  queryClient: QueryClient;
  /** Another store, which begins empty, once the cache holds another account's data. */
  getStore: () => TextStore;
  /** Whether to write an entry, keep its last written value, or never persist it. */
  persistPolicy: (query: Query) => 'write' | 'keep' | 'never';
  reportFailure: (error: unknown) => void;
};

/**
 * Persists the query cache to device storage. Writes only what changed, in small chunks, so that a large
 * cache drops no frames. An entry's chunks are written before it and removed after it, so an interrupted
 * write leaves the previous version intact.
 */
export const createPersistedCopy = ({
  queryClient,
  getStore,
  persistPolicy,
  reportFailure,
}: PersistedCopyOptions) => {
  let store = getStore();
  const queryCache = queryClient.getQueryCache();
  const stored = new Map<string, StoredParts>();
  const changed = new Set<string>();
  const session = Math.random().toString(36).slice(2);
  let partsMade = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let writing = Promise.resolve();
  let isFlushing = false;
  let isRestoring = false;

  const putParts = async (writer: TextWriter, text: string): Promise<Parts> => {
    const keys: string[] = [];
    for (const part of splitText(text)) {
      partsMade += 1;
      const key = `${partPrefix}${session}-${partsMade}`;
      keys.push(key);
      await writer.put(key, part);
    }
    return keys;
  };

  const setStoredParts = (writer: TextWriter, queryHash: string, beside: StoredParts) => {
    const kept = new Set([...beside.values()].flat());
    const earlier = [...(stored.get(queryHash)?.values() ?? [])].flat();
    writer.remove(earlier.filter(key => !kept.has(key)));
    stored.set(queryHash, beside);
  };

  const putEntry = async (writer: TextWriter, { queryKey, queryHash, queryType, state }: Query) => {
    const { data, dataUpdatedAt, dataUpdateCount, isInvalidated } = state;
    const entry: StoredEntry = {
      queryKey,
      queryType,
      state: { data, dataUpdatedAt, dataUpdateCount, isInvalidated },
    };
    const beside: StoredParts = new Map();
    if (isPagedData(data)) {
      const earlier = stored.get(queryHash);
      const pages = data.pages.slice(0, maxStoredPages);
      for (const page of pages) {
        beside.set(page, earlier?.get(page) ?? (await putParts(writer, serialize(page))));
      }
      entry.pages = pages.map(page => beside.get(page) ?? []);
      entry.state.data = { ...data, pages: [], pageParams: data.pageParams.slice(0, maxStoredPages) };
    }
    let text = serialize(entry);
    if (isTooLong(text)) {
      const parts = await putParts(writer, text);
      beside.set(queryHash, parts);
      text = serialize(parts);
    }
    await writer.put(entryPrefix + queryHash, text);
    setStoredParts(writer, queryHash, beside);
  };

  const removeEntry = (writer: TextWriter, queryHash: string) => {
    writer.remove([entryPrefix + queryHash]);
    setStoredParts(writer, queryHash, new Map());
    stored.delete(queryHash);
  };

  const followStore = () => {
    if (store === getStore()) return;
    store = getStore();
    stored.clear();
    for (const { queryHash } of queryCache.getAll()) changed.add(queryHash);
  };

  const writeChanged = async () => {
    followStore();
    const oldest = new Set(findOldest(queryClient).map(({ queryHash }) => queryHash));
    for (const queryHash of oldest) if (stored.has(queryHash)) changed.add(queryHash);
    const writer = createTextWriter(store, { isFlushing: () => isFlushing, reportFailure });
    const taken: string[] = [];
    for (const queryHash of changed) {
      changed.delete(queryHash);
      taken.push(queryHash);
      const query = oldest.has(queryHash) ? undefined : queryCache.get(queryHash);
      const verdict = query ? persistPolicy(query) : 'never';
      if (verdict === 'keep') continue;
      try {
        if (query && verdict === 'write') await putEntry(writer, query);
        else removeEntry(writer, queryHash);
      } catch (error) {
        reportFailure(error);
        removeEntry(writer, queryHash);
      }
    }
    if (await writer.finish()) return;
    // The stored state is now unknown: rewrite all of this on the next change.
    stored.clear();
    for (const queryHash of taken) changed.add(queryHash);
  };

  /** Writes pending changes without waiting for more of them, but still in chunks small enough for one frame. */
  const write = () => {
    clearTimeout(timer);
    timer = undefined;
    writing = writing.then(writeChanged);
  };

  const schedule = () => {
    timer ??= setTimeout(write, pauseBeforeWriting);
  };

  /** Writes pending changes as fast as possible, e.g. when the app goes to the background. */
  const flush = () => {
    isFlushing = true;
    write();
    writing = writing.then(() => {
      isFlushing = false;
    });
    return writing;
  };

  const subscribe = () =>
    queryCache.subscribe(event => {
      const isChange =
        event.type === 'removed' ||
        (event.type === 'updated' && ['success', 'setState', 'invalidate'].includes(event.action.type));
      if (!isChange || isRestoring) return;
      changed.add(event.query.queryHash);
      schedule();
    });

  /** Restores the persisted entries, discarding corrupt or incompatible ones. */
  const restore = async () => {
    store = getStore();
    const keys = (await store.getAllKeys()).filter(key => key.startsWith(anyVersion));
    const texts = await readTexts(store, keys);
    const read = (parts: Parts) => {
      if (!parts.every(key => texts.has(key))) throw new Error('A part is missing');
      return deserialize(parts.map(key => texts.get(key)).join(''));
    };

    const used = new Set<string>();
    isRestoring = true;
    for (const key of texts.keys()) {
      if (!key.startsWith(entryPrefix)) continue;
      const queryHash = key.slice(entryPrefix.length);
      const beside: StoredParts = new Map();
      try {
        let entry: StoredEntry | Parts = read([key]);
        if (Array.isArray(entry)) {
          beside.set(queryHash, entry);
          entry = read(entry);
        }
        const { pages = [], ...query } = entry as StoredEntry;
        if (isPagedData(query.state.data)) {
          query.state.data.pages = pages.map(read);
          for (const [index, page] of query.state.data.pages.entries()) beside.set(page, pages[index] ?? []);
        }
        restoreQuery(queryClient, queryHash, query);
        stored.set(queryHash, beside);
        for (const part of [key, ...[...beside.values()].flat()]) used.add(part);
      } catch {
        // An unreadable entry is removed below.
      }
    }
    isRestoring = false;

    const useless = keys.filter(key => !used.has(key));
    // Before the first write, but the app needn't wait for it to start.
    if (useless.length) writing = store.multiRemove(useless).catch(reportFailure);
  };

  return { restore, subscribe, write, flush };
};
