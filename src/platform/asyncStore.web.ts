import { clear, createStore, del, delMany, get, getMany, keys, set, setMany } from 'idb-keyval';

// Uses IndexedDB: `localStorage` holds 5 MB, less than a full cache.
const items = createStore('brimlark', 'items');

export const asyncStore = {
  getItem: async (key: string) => (await get<string>(key, items)) ?? null,
  setItem: (key: string, text: string) => set(key, text, items),
  removeItem: (key: string) => del(key, items),
  getAllKeys: () => keys<string>(items),
  multiGet: async (names: readonly string[]) => {
    const texts = await getMany<string | undefined>([...names], items);
    return names.map((name, index) => [name, texts[index] ?? null] as const);
  },
  multiSet: (entries: readonly [string, string][]) => setMany([...entries], items),
  multiRemove: (names: readonly string[]) => delMany([...names], items),
  clear: () => clear(items),
};
