/*
 * Runs the storage functions against in-memory stores and collects the error reports as text.
 * Besides the results, it checks that calls keep their order and that reports don't reveal stored
 * values. The stores and reports are renewed before each test, while the list of timings is shared
 * by the whole run.
 */
import { setErrorReporter } from '@/errors/trackError';
import { asyncStore } from '@/platform/asyncStore';
import { secureStore } from '@/platform/secureStore';
import {
  deleteItem,
  deleteSecureItem,
  getItem,
  getSecureItem,
  readSecureItem,
  setItem,
  setSecureItem,
  storageBenchmarks,
  writeSecureItem,
} from './items';
import { mnemonicStorageKey, privateKeyV2StorageKey, storageKey } from './keys';

const fakeStore = () => {
  const texts = new Map<string, string>();
  return {
    texts,
    getItem: jest.fn(async (key: string) => texts.get(key) ?? null),
    setItem: jest.fn(async (key: string, text: string) => void texts.set(key, text)),
    removeItem: jest.fn(async (key: string) => void texts.delete(key)),
  };
};

// The mocks start as empty objects, because `beforeEach` fills in the methods.
jest.mock('@/platform/asyncStore', () => ({ asyncStore: {} }));
jest.mock('@/platform/secureStore', () => ({ secureStore: {} }));

let clear: ReturnType<typeof fakeStore>;
let secure: ReturnType<typeof fakeStore>;
let reports: string[];

beforeEach(() => {
  // Object.assign returns its target, so `clear` is the very object that the storage functions
  // import. Replacing a method on it in a test therefore affects them.
  clear = Object.assign(asyncStore, fakeStore());
  secure = Object.assign(secureStore, fakeStore());
  reports = [];
  // The stack is recorded too, so that a value leaking through it would also be noticed.
  setErrorReporter(({ message, stack }) => reports.push(`${message} ${stack}`));
});

// The stores are passed as functions because this table is built before `beforeEach` assigns the
// variables.
describe.each([
  ['getItem', () => clear, getItem, 'storage'],
  ['getSecureItem', () => secure, getSecureItem, 'secure storage'],
] as const)('%s', (_, store, read, storeName) => {
  test.each([
    ['a missing key', undefined, 'fallback', undefined],
    ['a stored null', 'null', null, undefined],
    ['a stored record', '{"a":[1]}', { a: [1] }, undefined],
    ['text that is not JSON', 'abandon ability', 'fallback', 'parsing'],
  ])('%s', async (_name, text, expected, report) => {
    // A missing key must stay absent, since a stored 'null' is a different case: it yields null,
    // not the fallback.
    if (text !== undefined) store().texts.set('key', text);
    expect(await read<unknown>({ key: 'key', fallback: 'fallback' })).toEqual(expected);
    expect(reports).toEqual(report ? [expect.stringContaining(`Error ${report} key from ${storeName}`)] : []);
    // A JSON parser's message may quote the text it fails on, which here stands for a secret
    // phrase.
    expect(reports.join()).not.toContain('abandon');
  });

  test('a storage failure is reported and returns the fallback', async () => {
    store().getItem.mockRejectedValue(new Error('disk on fire'));
    expect(await read({ key: 'key', fallback: 7 })).toBe(7);
    expect(reports).toHaveLength(1);
    expect(reports[0]).toContain(`Error reading key from ${storeName}`);
  });
});

test('calls take effect in order, even if the store resolves them out of order', async () => {
  // The first write stores its text only after a delay. Without the queue, the read that follows
  // would overtake it and find nothing.
  secure.setItem.mockImplementationOnce(async (key, text) => {
    await new Promise(resolve => setImmediate(resolve));
    secure.texts.set(key, text);
  });
  secure.removeItem.mockRejectedValue(new Error('no'));
  const responses = await Promise.all([
    readSecureItem({ key: 'key' }),
    writeSecureItem({ key: 'key', value: 1 }),
    readSecureItem({ key: 'key' }),
    setSecureItem({ key: 'key', value: 2 }),
    readSecureItem({ key: 'key' }),
  ]);
  // The reads give undefined, 1 and 2, each seeing exactly the writes requested before it; the
  // writes themselves resolve to undefined.
  expect(responses).toEqual([undefined, undefined, 1, undefined, 2]);
});

test('a failed secure write rejects or is reported with only the key name', async () => {
  // The store's own error repeats the text, so passing it on in any form would fail the test.
  secure.setItem.mockImplementation(async (_key, text) => {
    throw new Error(`too long: ${text}`);
  });
  // The pattern is anchored at both ends, so nothing may be appended to the message.
  await expect(writeSecureItem({ key: 'mnemonic', value: 'abandon' })).rejects.toThrow(
    /^Error writing mnemonic to secure storage$/,
  );
  await setSecureItem({ key: 'mnemonic', value: 'abandon' });
  expect(reports).toHaveLength(1);
  expect(reports[0]).not.toContain('abandon');
});

test('undefined is stored as null; an unserializable value is reported', async () => {
  await setItem({ key: 'absent', value: undefined });
  // JSON.stringify throws for a BigInt, so this item fails before it reaches the store.
  await setItem({ key: 'big', value: 1n });
  expect(clear.texts).toEqual(new Map([['absent', 'null']]));
  expect(reports).toEqual([expect.stringContaining('Error writing big to storage')]);
});

test('a deleted item is gone; one that can not be deleted is reported', async () => {
  clear.texts.set('old', '1');
  secure.texts.set('old', '1');
  await deleteItem({ key: 'old' });
  await deleteSecureItem({ key: 'old' });
  expect([clear.texts.size, secure.texts.size]).toEqual([0, 0]);
  clear.removeItem.mockRejectedValue(new Error('no'));
  secure.removeItem.mockRejectedValue(new Error('no'));
  await deleteItem({ key: 'old' });
  await deleteSecureItem({ key: 'old' });
  expect(reports).toHaveLength(2);
});

test('the last thirty timings are kept', async () => {
  // Makes 31 reads, one more than the limit. That pushes out 'key 0' along with the timings of
  // earlier tests, so the oldest one left is 'key 1'.
  for (let index = 0; index <= 30; index += 1) await getItem({ key: `key ${index}`, fallback: null });
  expect(storageBenchmarks).toHaveLength(30);
  expect(storageBenchmarks[0]).toMatchObject({ type: 'read', key: 'key 1' });
});

test('development builds keep their own entries', () => {
  expect(mnemonicStorageKey).toBe('mnemonic-dev');
  expect(storageKey(privateKeyV2StorageKey, 'production')).toBe('private-key-v2');
  // The imported key already ends in '-dev' here; the suffix is removed before it is added, so it
  // isn't doubled.
  expect(storageKey(privateKeyV2StorageKey, 'development')).toBe('private-key-v2-dev');
});
