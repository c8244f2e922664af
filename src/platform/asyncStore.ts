import AsyncStorage from '@react-native-async-storage/async-storage';

/** Async key-value storage for large strings. */
export const asyncStore = {
  /**
   * The library's own `getItem` takes an empty text for a missing one. Its `multiGet` doesn't, but joins the reads of a
   * moment: if Android can't read one of them because it is too long, all of them fail.
   */
  getItem: async (key: string) =>
    (await AsyncStorage.getItem(key)) ?? (await AsyncStorage.multiGet([key]))[0]?.[1] ?? null,
  setItem: (key: string, text: string) => AsyncStorage.setItem(key, text),
  removeItem: (key: string) => AsyncStorage.removeItem(key),
  getAllKeys: () => AsyncStorage.getAllKeys(),
  multiGet: (keys: readonly string[]) => AsyncStorage.multiGet(keys),
  multiSet: (entries: readonly [string, string][]) => AsyncStorage.multiSet(entries),
  multiRemove: (keys: readonly string[]) => AsyncStorage.multiRemove(keys),
  clear: () => AsyncStorage.clear(),
};
