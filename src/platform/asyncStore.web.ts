import { clear, createStore, del, delMany, get, keys, promisifyRequest, set, setMany } from 'idb-keyval';

// Uses IndexedDB: `localStorage` holds 5 MB, less than a full cache.
const items = createStore('brimlark', 'items');

/** Reads from the first of the names to the last at once: a request for each name would answer in a task of its own. */
const readRange = async (names: readonly string[]) => {
  const sorted = [...names].sort();
  if (!sorted.length) return new Map<IDBValidKey, string>();
  const range = IDBKeyRange.bound(sorted[0], sorted.at(-1));
  const [found, texts] = await items('readonly', store =>
    Promise.all([promisifyRequest(store.getAllKeys(range)), promisifyRequest(store.getAll(range))]),
  );
  return new Map<IDBValidKey, string>(found.map((name, index) => [name, texts[index]]));
};

export const asyncStore = {
  getItem: async (key: string) => (await get<string>(key, items)) ?? null,
  setItem: (key: string, text: string) => set(key, text, items),
  removeItem: (key: string) => del(key, items),
  getAllKeys: () => keys<string>(items),
  multiGet: async (names: readonly string[]) => {
    const texts = await readRange(names);
    return names.map(name => [name, texts.get(name) ?? null] as const);
  },
  multiSet: (entries: readonly [string, string][]) => setMany([...entries], items),
  multiRemove: (names: readonly string[]) => delMany([...names], items),
  clear: () => clear(items),
};
