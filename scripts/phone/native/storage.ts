// @react-native-async-storage/async-storage, react-native-mmkv with react-native-nitro-modules, and expo-secure-store.
import { phone, toPhone } from '../engine';
import { nativeModule, nothing } from './module';

/**
 * Kept at module level, so what the app stores outlives `relaunch` and ends with the process.
 */
const asyncItems = new Map<string, string>();

type Done = (error: null, result?: unknown) => void;

const asyncStorage = {
  // Answers with one pair per requested key, in the same order, and null as the value of a missing
  // key. `done` runs in a later turn, with null as its error.
  multiGet: (keys: string[], done: Done) => {
    const pairs = keys.map(key => [key, asyncItems.get(key) ?? null]);
    setTimeout(done, 0, null, toPhone(pairs));
  },
  multiSet: (pairs: [string, string][], done: Done) => {
    // The map changes at once and only the answer is late, so a read right after this sees the new
    // values. Of duplicate keys, the last wins.
    for (const [key, value] of pairs) asyncItems.set(key, value);
    setTimeout(done, 0, null);
  },
  multiRemove: (keys: string[], done: Done) => {
    for (const key of keys) asyncItems.delete(key);
    setTimeout(done, 0, null);
  },
  getAllKeys: (done: Done) => void setTimeout(done, 0, null, toPhone([...asyncItems.keys()])),
};

const createMmkv = () => {
  const items = new Map<string, unknown>();
  const listeners = new Set<(key: string) => void>();
  // Edits first, so a listener that reads the key finds the new state. Listeners also hear of a
  // value that stays the same.
  const change = (key: string, edit: () => void) => {
    edit();
    for (const listener of listeners) listener(key);
  };
  // Serves all four typed getters without checking types: a stored 5 comes back as 5 even from
  // `getString`, and a missing key gives undefined.
  const get = (key: string) => items.get(key);
  return nativeModule('MMKV', {
    set: (key: string, value: unknown) => change(key, () => items.set(key, value)),
    getString: get,
    getNumber: get,
    getBoolean: get,
    getBuffer: get,
    contains: (key: string) => items.has(key),
    remove: (key: string) => change(key, () => items.delete(key)),
    getAllKeys: () => [...items.keys()],
    addOnValueChangedListener: (listener: (key: string) => void) => {
      // In a set, a listener added twice is called once per change, and one removal ends it.
      listeners.add(listener);
      return { remove: () => listeners.delete(listener) };
    },
  });
};

const hybridObjects: Record<string, object> = {
  MMKVFactory: nativeModule('MMKVFactory', { createMMKV: createMmkv, initializeMMKV: nothing }),
  MMKVPlatformContext: nativeModule('MMKVPlatformContext', {
    getBaseDirectory: () => '/data',
    getAppGroupDirectory: nothing,
  }),
};

const nitro = nativeModule('NitroModulesProxy', {
  createHybridObject: (name: string) => hybridObjects[name],
  isHybridObject: () => false,
  box: (value: unknown) => ({ unbox: () => value }),
});

export const storageModules = {
  RNCAsyncStorage: asyncStorage,
  NitroModules: {
    install: () => {
      phone.NitroModulesProxy = nitro;
    },
  },
};

const secureItems = new Map<string, string>();

export const secureStore = {
  WHEN_UNLOCKED: 5,
  AFTER_FIRST_UNLOCK: 0,
  AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 1,
  getValueWithKeyAsync: async (key: string) => secureItems.get(key) ?? null,
  // The value comes before the key here.
  setValueWithKeyAsync: async (value: string, key: string) => void secureItems.set(key, value),
  deleteValueWithKeyAsync: async (key: string) => void secureItems.delete(key),
};
