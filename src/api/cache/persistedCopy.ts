import { hashKey, hydrate, type Query, type QueryClient } from '@tanstack/react-query';

/** The part of the platform's key-value store that the copy needs. */
export type TextStore = {
  getAllKeys: () => Promise<readonly string[]>;
  multiGet: (keys: readonly string[]) => Promise<readonly (readonly [string, string | null])[]>;
  multiSet: (pairs: [string, string][]) => Promise<void>;
  multiRemove: (keys: readonly string[]) => Promise<void>;
};

const prefix = 'server-data-2|';
/** Android's store cannot read back a value of about 2 MB; a text of this length stays below in any script. */
const longestValue = 500_000;
const pauseBetweenWrites = 2000;
const entriesAtOnce = 20;
const readAtOnce = 200;

const bigIntegerMark = '$bigint';

const serialize = (value: unknown) =>
  JSON.stringify(value, (_, field) =>
    typeof field === 'bigint' ? { [bigIntegerMark]: String(field) } : field,
  );

const revive = (_: string, field: unknown) => {
  const digits = (field as Record<string, unknown> | null)?.[bigIntegerMark];
  return typeof digits === 'string' ? BigInt(digits) : field;
};

/** A reviver makes parsing several times slower, so only texts that need it get it. */
const deserialize = (text: string) => JSON.parse(text, text.includes(bigIntegerMark) ? revive : undefined);

const isLowSurrogate = (code: number) => code >= 0xdc00 && code <= 0xdfff;

/** Never cuts a character in two: half a character does not survive the store. */
const split = (text: string) => {
  const parts: string[] = [];
  for (let start = 0; start < text.length; ) {
    const end = start + longestValue;
    const cut = isLowSurrogate(text.charCodeAt(end)) ? end - 1 : end;
    parts.push(text.slice(start, cut));
    start = cut;
  }
  return parts;
};

const keyOfPart = (queryHash: string, part: number) => `${prefix}${part}|${queryHash}`;

type Stored = Pick<Query, 'queryKey' | 'queryHash'> & {
  queryType?: 'infinite';
  state: Pick<Query['state'], 'data' | 'dataUpdatedAt' | 'isInvalidated'>;
};

const toText = (query: Query) => {
  const { queryKey, queryHash, queryType } = query;
  const { data, dataUpdatedAt, isInvalidated } = query.state;
  const stored: Stored = { queryKey, queryHash, queryType, state: { data, dataUpdatedAt, isInvalidated } };
  return serialize(stored);
};

/** The family that knows how long an entry is kept may be loaded much later, by the screen that reads it. */
const restoredRetention = 3_600_000;

const restoreQuery = (queryClient: QueryClient, text: string) => {
  const { state, ...query }: Stored = deserialize(text);
  if (!Array.isArray(query.queryKey) || hashKey(query.queryKey) !== query.queryHash) return;
  hydrate(
    queryClient,
    {
      queries: [
        {
          ...query,
          dehydratedAt: state.dataUpdatedAt,
          state: {
            ...state,
            status: 'success',
            fetchStatus: 'idle',
            dataUpdateCount: 1,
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
    { defaultOptions: { queries: { gcTime: restoredRetention } } },
  );
};

type PersistedCopyOptions = {
  queryClient: QueryClient;
  store: TextStore;
  /** Whether an entry may be written, left as last written, or must not be in the copy at all. */
  judge: (query: Query) => 'write' | 'keep' | 'never';
  reportFailure: (error: unknown) => void;
};

/**
 * Keeps a copy of the server-data cache in the phone's store, entry by entry: only what changed is written,
 * a few entries at a time with a pause between, so that a large cache costs no frames.
 */
export const createPersistedCopy = ({ queryClient, store, judge, reportFailure }: PersistedCopyOptions) => {
  const queryCache = queryClient.getQueryCache();
  /** How many parts each stored entry has. */
  const stored = new Map<string, number>();
  const changed = new Set<string>();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let writing = Promise.resolve();
  let isRestoring = false;

  const partKeys = (queryHash: string, from = 0) =>
    Array.from({ length: (stored.get(queryHash) ?? 0) - from }, (_, part) =>
      keyOfPart(queryHash, from + part),
    );

  const writeSome = async (queryHashes: string[]) => {
    const pairs: [string, string][] = [];
    const obsolete: string[] = [];
    for (const queryHash of queryHashes) {
      changed.delete(queryHash);
      const query = queryCache.get(queryHash);
      const verdict = query ? judge(query) : 'never';
      if (verdict === 'keep') continue;
      let parts: string[] = [];
      try {
        if (query && verdict === 'write') parts = split(toText(query));
      } catch (error) {
        reportFailure(error);
      }
      obsolete.push(...partKeys(queryHash, parts.length));
      pairs.push(
        ...parts.map((text, part): [string, string] => [
          keyOfPart(queryHash, part),
          part === 0 ? `${parts.length}|${text}` : text,
        ]),
      );
      if (parts.length) stored.set(queryHash, parts.length);
      else stored.delete(queryHash);
    }
    if (obsolete.length) await store.multiRemove(obsolete);
    if (pairs.length) await store.multiSet(pairs);
  };

  const writeChanged = async (pause: number) => {
    while (changed.size) {
      await writeSome([...changed].slice(0, entriesAtOnce)).catch(reportFailure);
      if (pause) await new Promise(resolve => setTimeout(resolve, pause));
    }
  };

  const schedule = () => {
    timer ??= setTimeout(() => {
      timer = undefined;
      writing = writing.then(() => writeChanged(16));
    }, pauseBetweenWrites);
  };

  /** Writes what is still waiting at once: for the moment the app leaves the foreground. */
  const flush = () => {
    clearTimeout(timer);
    timer = undefined;
    writing = writing.then(() => writeChanged(0));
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

  /** Puts the copy back into the cache; what is torn or foreign is dropped. */
  const restore = async () => {
    const keys = (await store.getAllKeys()).filter(key => key.startsWith('server-data-'));
    const texts = new Map<string, string>();
    for (let start = 0; start < keys.length; start += readAtOnce) {
      for (const [key, text] of await store.multiGet(keys.slice(start, start + readAtOnce))) {
        if (text !== null) texts.set(key, text);
      }
    }

    const used = new Set<string>();
    const firstPart = keyOfPart('', 0);
    isRestoring = true;
    for (const [key, text] of texts) {
      if (!key.startsWith(firstPart)) continue;
      const queryHash = key.slice(firstPart.length);
      const count = Number(text.slice(0, text.indexOf('|')));
      const parts = Array.from({ length: count - 1 }, (_, part) => texts.get(keyOfPart(queryHash, part + 1)));
      if (!(count > 0) || parts.includes(undefined)) continue;
      try {
        restoreQuery(queryClient, text.slice(text.indexOf('|') + 1) + parts.join(''));
        stored.set(queryHash, count);
        for (const partKey of partKeys(queryHash)) used.add(partKey);
      } catch {
        // A copy that can't be read is worth nothing: it is removed below.
      }
    }
    isRestoring = false;

    const useless = keys.filter(key => !used.has(key));
    if (useless.length) await store.multiRemove(useless);
  };

  return { restore, subscribe, flush };
};
