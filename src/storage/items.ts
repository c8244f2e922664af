/*
 * Stores values as JSON text in a plain and a secure store. Each call passes through its store's
 * queue, which also records how long it took. Functions for the plain store report a failure and
 * carry on, with a fallback when reading. The secure store has functions that reject, for callers
 * that must know, and wrappers around them that report instead.
 */
import { SecureStorageError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { asyncStore } from '@/platform/asyncStore';
import { secureStore } from '@/platform/secureStore';
import { createQueue } from '@/utilities/createQueue';

type StorageTiming = { type: string; key?: string; keys?: string[]; duration: number };

const maxTimings = 30;

/** The latest timings, oldest first. */
export const storageBenchmarks: StorageTiming[] = [];

/** Serializes calls, so that they take effect in order. */
const inOrder = () => {
  const enqueue = createQueue();
  return async <Result>(timing: { type: string; key?: string }, call: () => Promise<Result>) => {
    const startedAt = performance.now();
    try {
      // Awaiting here makes the `finally` block run after the call has settled, so the duration
      // includes the wait in the queue, and failed calls are timed too.
      return await enqueue(call);
    } finally {
      storageBenchmarks.push({ ...timing, duration: performance.now() - startedAt });
      // With 31 entries this removes the oldest one; with 30 or fewer, the count is zero or
      // negative and nothing is removed.
      storageBenchmarks.splice(0, storageBenchmarks.length - maxTimings);
    }
  };
};

/**
 * Each store has its own queue, so a slow secure call doesn't hold up plain ones. No order is kept
 * between the two stores.
 */
const callAsync = inOrder();
const callSecure = inOrder();

type Key = { key: string };
type WithFallback<Value> = Key & { fallback: Value };
export type WithValue = Key & { value: unknown };

const messageOf = (failure: unknown) => (failure instanceof Error ? failure.message : String(failure));

/**
 * JSON.stringify returns undefined, not a text, for undefined, so null is stored instead. It
 * throws for a BigInt or a circular value, which is why callers use it inside their `try`.
 */
const toText = (value: unknown) => JSON.stringify(value ?? null);

export const getItem = async <Value>({ key, fallback }: WithFallback<Value>): Promise<Value> => {
  let text: string | null;
  try {
    text = await callAsync({ type: 'read', key }, () => asyncStore.getItem(key));
  } catch (failure) {
    trackError(new Error(`Error reading ${key} from storage err: ${messageOf(failure)}`));
    return fallback;
  }
  // Only a missing key gives the fallback; a stored 'null' is parsed and returned as null.
  if (text === null) return fallback;
  try {
    // The parsed value isn't checked against `Value`; the caller's type is taken on trust.
    return JSON.parse(text);
  } catch {
    trackError(new Error(`Error parsing ${key} from storage`));
    return fallback;
  }
};

/** Never rejects. Resolves to whether the item is stored. */
export const setItem = async ({ key, value }: WithValue): Promise<boolean> => {
  try {
    // Serialized before queueing, so changes the caller makes to the object while the call waits
    // aren't stored.
    const text = toText(value);
    await callAsync({ type: 'write', key }, () => asyncStore.setItem(key, text));
    return true;
  } catch {
    trackError(new Error(`Error writing ${key} to storage`));
    return false;
  }
};

/** Stores all of the items or none. Never rejects. */
export const setItems = async (items: readonly WithValue[]): Promise<void> => {
  // The joined keys, such as 'a,b', only label the timing and the error report.
  const key = items.map(item => item.key).join();
  try {
    // If one value can't be serialized, this throws before the store is called, and no item is
    // written.
    const texts = items.map((item): [string, string] => [item.key, toText(item.value)]);
    await callAsync({ type: 'write', key }, () => asyncStore.multiSet(texts));
  } catch {
    trackError(new Error(`Error writing ${key} to storage`));
  }
};

export const deleteItem = async ({ key }: Key): Promise<void> => {
  try {
    await callAsync({ type: 'delete', key }, () => asyncStore.removeItem(key));
  } catch {
    trackError(new Error(`Error deleting ${key} from storage`));
  }
};

export const getItemKeys = async (): Promise<readonly string[]> => {
  try {
    return await callAsync({ type: 'readKeys' }, asyncStore.getAllKeys);
  } catch (failure) {
    trackError(new Error(`Error reading keys from storage err: ${messageOf(failure)}`));
    return [];
  }
};

// Secure storage errors include only the key: a parser's message could contain the secret.

/** Resolves to undefined for a missing item; rejects if the item can't be read. */
export const readSecureItem = async <Value>({ key }: Key): Promise<Value | undefined> => {
  let text: string | null;
  try {
    text = await callSecure({ type: 'secureRead', key }, () => secureStore.getItem(key));
  } catch {
    // The store's own error is dropped on purpose, as its message might contain the value.
    throw new Error(`Error reading ${key} from secure storage`);
  }
  // Missing is undefined and a stored null is null, so callers can tell them apart.
  if (text === null) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    throw new Error(`Error parsing ${key} from secure storage`);
  }
};

export const writeSecureItem = async ({ key, value }: WithValue): Promise<void> => {
  try {
    const text = toText(value);
    await callSecure({ type: 'secureWrite', key }, () => secureStore.setItem(key, text));
  } catch {
    // Failed serialization ends here as well, so callers see one error class for every failed
    // write.
    throw new SecureStorageError(`Error writing ${key} to secure storage`);
  }
};

export const removeSecureItem = async ({ key }: Key): Promise<void> => {
  try {
    await callSecure({ type: 'secureDelete', key }, () => secureStore.removeItem(key));
  } catch {
    throw new SecureStorageError(`Error deleting ${key} from secure storage`);
  }
};

export const getSecureItem = async <Value>({ key, fallback }: WithFallback<Value>): Promise<Value> => {
  try {
    const value = await readSecureItem<Value>({ key });
    // Compares with undefined rather than using `??`, which would replace a stored null with the
    // fallback.
    return value === undefined ? fallback : value;
  } catch (failure) {
    trackError(failure);
    return fallback;
  }
};

/**
 * Resolves even if the write failed. Callers that depend on the item being stored need
 * `writeSecureItem`.
 */
export const setSecureItem = (item: WithValue): Promise<void> => writeSecureItem(item).catch(trackError);

export const deleteSecureItem = (item: Key): Promise<void> => removeSecureItem(item).catch(trackError);
