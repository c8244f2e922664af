import { type Query, QueryClient } from '@tanstack/react-query';
import { createPersistedCopy, type TextStore } from './persistedCopy';

const createStore = (texts = new Map<string, string>()) => {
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

const open = (store: TextStore, judge: (query: Query) => 'write' | 'keep' | 'never' = () => 'write') => {
  const queryClient = new QueryClient({ defaultOptions: { queries: { gcTime: Number.POSITIVE_INFINITY } } });
  const failures: unknown[] = [];
  const copy = createPersistedCopy({
    queryClient,
    store,
    judge,
    reportFailure: error => failures.push(error),
  });
  return { queryClient, copy, failures };
};

test('brings everything back, big integers and texts of any length too', async () => {
  const { store, texts } = createStore();
  const first = open(store);
  first.copy.subscribe();
  const long = `x${'🦊'.repeat(700_000)}`;
  first.queryClient.setQueryData(['transaction'], { value: 10n ** 20n }, { updatedAt: 5 });
  first.queryClient.setQueryData(['long'], long);
  await first.copy.flush();
  expect(Math.max(...[...texts.values()].map(text => text.length))).toBeLessThan(600_000);

  const second = open(store);
  await second.copy.restore();
  expect(second.queryClient.getQueryData(['transaction'])).toEqual({ value: 10n ** 20n });
  expect(second.queryClient.getQueryState(['transaction'])?.dataUpdatedAt).toBe(5);
  expect(second.queryClient.getQueryData(['long'])).toBe(long);
});

test('writes only what changed, and one value that can’t be written never stops the rest', async () => {
  const { store, texts, written } = createStore();
  const { queryClient, copy, failures } = open(store);
  copy.subscribe();
  const circular: Record<string, unknown> = {};
  circular.self = circular;
  queryClient.setQueryDefaults(['circular'], { structuralSharing: false });
  queryClient.setQueryData(['circular'], circular);
  queryClient.setQueryData(['a'], 1);
  queryClient.setQueryData(['b'], 1);
  await copy.flush();
  expect(failures).toHaveLength(1);
  expect(written).toHaveLength(2);

  queryClient.setQueryData(['b'], 2);
  await copy.flush();
  expect(written).toHaveLength(3);

  queryClient.clear();
  await copy.flush();
  expect(texts.size).toBe(0);
});

test('keeps an entry as last written, or out of the copy, as it is judged', async () => {
  const { store } = createStore();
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
  expect(next.queryClient.getQueryData(['feed'])).toBe('good');
  expect(next.queryClient.getQueryData(['secret'])).toBeUndefined();
});

test('drops a torn or foreign copy and leaves other keys alone', async () => {
  const { store, texts } = createStore();
  const first = open(store);
  first.copy.subscribe();
  first.queryClient.setQueryData(['long'], 'x'.repeat(1_200_000));
  first.queryClient.setQueryData(['whole'], 'fine');
  await first.copy.flush();
  const lastPart = [...texts.keys()].find(key => key.includes('|2|'));
  texts.delete(lastPart ?? '');
  texts.set('server-data-2|0|["odd"]', '1|{"not": ');
  texts.set('server-data-1|0|["old"]', 'anything');
  texts.set('version', '1');

  const second = open(store);
  await second.copy.restore();
  expect(
    second.queryClient
      .getQueryCache()
      .getAll()
      .map(query => query.queryKey),
  ).toEqual([['whole']]);
  expect([...texts.keys()].sort()).toEqual(['server-data-2|0|["whole"]', 'version']);
});
