/*
 * Tests the copy of the query cache that is kept in a key-value text store. Each test opens a copy
 * over an in-memory store, subscribes, changes query data and flushes; opening a second copy over
 * the same store and restoring it plays the part of an app restart. The number of stored texts and
 * the log of written keys show what was written, split or removed.
 */
import { type Query, QueryClient } from '@tanstack/react-query';
import { createPersistedCopy } from './persistedCopy';
import { createTextWriter, type TextStore } from './storedTexts';

const createStore = (texts = new Map<string, string>()) => {
  // Logs a key on each write, so a rewritten key counts twice, unlike in `texts`.
  const written: string[] = [];
  const store: TextStore = {
    getAllKeys: async () => [...texts.keys()],
    multiGet: async keys => keys.map(key => [key, texts.get(key) ?? null] as const),
    multiSet: async pairs => {
      for (const [key, text] of pairs) {
        texts.set(key, text);
        written.push(key);
      }
    },
    multiRemove: async keys => {
      for (const key of keys) texts.delete(key);
    },
  };
  return { store, texts, written };
};

const open = (
  store: TextStore,
  persistPolicy: (query: Query) => 'write' | 'keep' | 'never' = () => 'write',
) => {
  // Entries do not expire during a test, and without structural sharing the client holds the very
  // objects a test sets, so an unchanged page stays recognizable by identity.
  const queryClient = new QueryClient({
    defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY, structuralSharing: false } },
  });
  const failures: unknown[] = [];
  const copy = createPersistedCopy({
    queryClient,
    getStore: () => store,
    persistPolicy,
    reportFailure: error => failures.push(error),
  });
  return { queryClient, copy, failures };
};

test('restores everything, including bigints and very long strings', async () => {
  const { store, texts } = createStore();
  const first = open(store);
  first.copy.subscribe();
  // The fox takes two UTF-16 units, so the string has 1,400,001 and needs at least three texts
  // below 600,000. The leading x puts each pair at an odd index, so a cut at an even index would
  // fall inside a pair.
  const long = `x${'🦊'.repeat(700_000)}`;
  first.queryClient.setQueryData(['transaction'], { value: 1n });
  // The second write makes the update count 2, which must survive the restart along with the
  // update time.
  first.queryClient.setQueryData(['transaction'], { value: 10n ** 20n }, { updatedAt: 5 });
  first.queryClient.setQueryData(['long'], long);
  await first.copy.flush();
  expect(Math.max(...[...texts.values()].map(text => text.length))).toBeLessThan(600_000);

  const second = open(store);
  second.queryClient.setQueryDefaults(['transaction'], { gcTime: 7_200_000 });
  await second.copy.restore();
  const restored = second.queryClient.getQueryCache().getAll();
  // The restored entry without defaults of its own gets 3,600,000 despite the client's general
  // default of infinity, while the longer time set for the other is kept.
  expect(restored.map(({ gcTime }) => gcTime).sort()).toEqual([3_600_000, 7_200_000]);
  expect(second.queryClient.getQueryData(['transaction'])).toEqual({ value: 10n ** 20n });
  expect(second.queryClient.getQueryState(['transaction'])).toMatchObject({
    dataUpdatedAt: 5,
    dataUpdateCount: 2,
  });
  expect(second.queryClient.getQueryData(['long'])).toBe(long);

  const { size } = texts;
  second.copy.subscribe();
  second.queryClient.setQueryData(['long'], `${long}!`);
  await second.copy.flush();
  // The changed string needs as many texts as before, so an equal size shows that the former ones
  // were removed.
  expect(texts.size).toBe(size);
});

test('writes automatically shortly after each change', async () => {
  jest.useFakeTimers();
  const { store, texts } = createStore();
  const { queryClient, copy } = open(store);
  copy.subscribe();
  for (const text of ['first', 'second']) {
    queryClient.setQueryData(['a'], text);
    await jest.advanceTimersByTimeAsync(1000);
    // Nothing may be written after 1000 ms, but it must be by 2500 ms. The second round shows that
    // a later change is scheduled as well.
    expect([...texts.values()].join()).not.toContain(text);
    await jest.advanceTimersByTimeAsync(1500);
    expect([...texts.values()].join()).toContain(text);
  }
  jest.useRealTimers();
});

test('writes only what changed, and one unserializable value does not stop the rest', async () => {
  const { store, texts, written } = createStore();
  const { queryClient, copy, failures } = open(store);
  copy.subscribe();
  const circular: Record<string, unknown> = {};
  circular.self = circular;
  queryClient.setQueryData(['circular'], circular);
  queryClient.setQueryData(['a'], 1);
  queryClient.setQueryData(['b'], 1);
  await copy.flush();
  // The circular value cannot be serialized and gives the one failure; the other two entries take
  // one text each.
  expect(failures).toHaveLength(1);
  expect(written).toHaveLength(2);

  queryClient.setQueryData(['b'], 2);
  await copy.flush();
  expect(written).toHaveLength(3);
  queryClient.setQueryData(['b'], circular);
  await copy.flush();
  // When b's new value cannot be serialized, its older text is removed rather than left to be
  // restored as current. Only a remains.
  expect(texts.size).toBe(1);

  queryClient.clear();
  await copy.flush();
  expect(texts.size).toBe(0);
});

test('keeps the last written entry or omits it, according to the policy', async () => {
  const { store } = createStore();
  // The policy reads this variable when it is asked, so changing it between flushes changes the
  // verdict for the same entry.
  let verdict: 'write' | 'keep' = 'write';
  const { queryClient, copy } = open(store, query => (query.queryKey[0] === 'secret' ? 'never' : verdict));
  copy.subscribe();
  queryClient.setQueryData(['feed'], 'good');
  queryClient.setQueryData(['secret'], 'words');
  await copy.flush();
  verdict = 'keep';
  queryClient.setQueryData(['feed'], 'half');
  await copy.flush();

  const next = open(store);
  await next.copy.restore();
  // Under 'keep' the newer value is not written, but the text from the earlier flush stays.
  expect(next.queryClient.getQueryData(['feed'])).toBe('good');
  expect(next.queryClient.getQueryData(['secret'])).toBeUndefined();
});

test('writes in chunks small enough for one frame', async () => {
  const { store } = createStore();
  const lengths: number[] = [];
  const { multiSet } = store;
  store.multiSet = pairs => {
    // Adds up the texts of one call, since the limit applies to a whole call and not to a single
    // text.
    lengths.push(pairs.reduce((sum, [, text]) => sum + text.length, 0));
    return multiSet(pairs);
  };
  const { queryClient, copy } = open(store);
  copy.subscribe();
  for (let index = 0; index < 20; index += 1) queryClient.setQueryData([index], 'x'.repeat(20_000));
  await copy.flush();
  // Twenty entries of 20,000 characters make 400,000, so they need at least six calls.
  expect(Math.max(...lengths)).toBeLessThan(70_000);
});

/**
 * The items are nested below `result`, and each call makes a new object, so two pages are never
 * the same by identity.
 */
const page = (text: string) => ({ result: { items: [text] } });
const list = (...pages: object[]) => ({ pages, pageParams: pages.map(() => null) });

test('writes only the new pages of a list, also after a restart', async () => {
  const { store, texts, written } = createStore();
  const [a, b, c, d] = ['a', 'b', 'c', 'd'].map(page);
  const first = open(store);
  first.copy.subscribe();
  first.queryClient.setQueryData(['list'], list(a!, b!));
  await first.copy.flush();
  first.queryClient.setQueryData(['list'], list(c!, a!, b!));
  await first.copy.flush();
  // The first flush writes pages a and b and the list's entry, which is three; the second writes
  // only page c and the entry again, which makes five.
  expect(written).toHaveLength(5);

  const second = open(store);
  await second.copy.restore();
  second.copy.subscribe();
  // The new list is built from the restored page objects, so that they can be recognized as
  // already stored.
  const held = second.queryClient.getQueryData<ReturnType<typeof list>>(['list'])!;
  expect(held).toEqual(list(c!, a!, b!));
  second.queryClient.setQueryData(['list'], list(...held.pages.slice(0, 2), d!));
  await second.copy.flush();
  // Two more writes, page d and the entry. Four texts remain: the entry and pages c, a and d, as b
  // is no longer in the list.
  expect(written).toHaveLength(7);
  expect(texts.size).toBe(4);
  second.queryClient.clear();
  await second.copy.flush();
  expect(texts.size).toBe(0);
});

test('a start restores only the first pages of a long list', async () => {
  const { store } = createStore();
  const first = open(store);
  first.copy.subscribe();
  const pages = Array.from({ length: 30 }, (_, index) => page(`${index}`));
  first.queryClient.setQueryData(['list'], list(...pages));
  await first.copy.flush();

  const second = open(store);
  await second.copy.restore();
  // Of the 30 stored pages, 0 to 9 come back, with the page params cut to the same length.
  expect(second.queryClient.getQueryData(['list'])).toEqual(list(...pages.slice(0, 10)));
});

test('the store holds only the newest entries of a family, however many a session loads', async () => {
  const { store, texts } = createStore();
  const { queryClient, copy } = open(store);
  copy.subscribe();
  let id = 0;
  for (const count of [100, 300, 600]) {
    // The id continues across rounds, which add 100, 200 and 300 entries, and doubles as the
    // update time, so a higher id is newer.
    for (; id < count; id += 1) queryClient.setQueryData(['user', id], id, { updatedAt: id });
    await copy.flush();
    expect(texts.size).toBe(Math.min(count, 200));
  }
  // The limit of 200 applies to the store; the running client still holds all 600.
  expect(queryClient.getQueryCache().getAll()).toHaveLength(600);

  const next = open(store);
  await next.copy.restore();
  // The newest 200 of the ids 0 to 599 start at 400.
  expect(Math.min(...next.queryClient.getQueriesData<number>({}).map(([, id]) => id ?? 0))).toBe(400);
});

test('an entry re-added right after its removal is kept', async () => {
  const { store, texts } = createStore();
  const writer = createTextWriter(store, { isFlushing: () => true, reportFailure: () => {} });
  // For each key the later call decides: a is removed and then put, so it stays, while c is put
  // and then removed, so it must not appear.
  writer.remove(['a', 'b']);
  await writer.put('a', 'again');
  await writer.put('c', 'gone');
  writer.remove(['c']);
  expect(await writer.finish()).toBe(true);
  expect([...texts]).toEqual([['a', 'again']]);
});

test('an interrupted write leaves the previous version', async () => {
  const { store } = createStore();
  const { queryClient, copy, failures } = open(store);
  copy.subscribe();
  queryClient.setQueryData(['list'], list(page('old')));
  await copy.flush();

  const { multiSet } = store;
  // Stores all but the last text and then fails, like a write cut off midway.
  store.multiSet = async pairs => {
    await multiSet(pairs.slice(0, -1));
    throw new Error('disk full');
  };
  queryClient.setQueryData(['list'], list(page('new')));
  await copy.flush();
  expect(failures).toHaveLength(1);
  const afterCut = open(store);
  await afterCut.copy.restore();
  // Texts that did get through must not damage those the old version is read from.
  expect(afterCut.queryClient.getQueryData(['list'])).toEqual(list(page('old')));

  store.multiSet = multiSet;
  // Nothing has changed since the failure, so the entry must still count as unwritten for this
  // flush to store it.
  await copy.flush();
  const afterAll = open(store);
  await afterAll.copy.restore();
  expect(afterAll.queryClient.getQueryData(['list'])).toEqual(list(page('new')));
});

test('discards corrupt or incompatible data and leaves other keys alone', async () => {
  const { store, texts } = createStore();
  const first = open(store);
  first.copy.subscribe();
  first.queryClient.setQueryData(['long'], 'x'.repeat(1_200_000));
  first.queryClient.setQueryData(['whole'], 'fine');
  await first.copy.flush();
  // The long string is stored in several parts; without the last one the entry cannot be put
  // together and must be dropped whole.
  const lastPart = [...texts.keys()].findLast(key => key.includes('|part|'));
  texts.delete(lastPart ?? '');
  const whole = [...texts].find(([key]) => key.includes('whole'))!;
  texts.set(whole[0].replace('whole', 'odd'), '{"not": ');
  // Valid text under another entry's key must be discarded too, or the same data would be restored
  // from two places.
  texts.set(whole[0].replace('whole', 'moved'), whole[1]);
  texts.set('server-data-3|entry|["old"]', 'anything');
  // Not a key of the copy, so it must survive the cleanup.
  texts.set('version', '1');

  const second = open(store);
  await second.copy.restore();
  expect(
    second.queryClient
      .getQueryCache()
      .getAll()
      .map(query => query.queryKey),
  ).toEqual([['whole']]);
  // Discarded entries are also deleted from the store, including the remaining parts of the long
  // string.
  expect([...texts.keys()].sort()).toEqual([whole[0], 'version']);
});
