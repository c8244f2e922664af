/*
 * Gives tests access to the browser storage behind an app page: it writes and decrypts sealed
 * items, dumps whatever is readable as one string, and can stall the app's database. The functions
 * passed to `page.evaluate` run inside the page and can't reach this module's scope, so each
 * defines its own helpers and takes outside values as arguments. The waiting functions poll the
 * dump for substrings until all of them are there.
 */
import type { Page } from 'playwright-core';
import { eventually } from '@/testing/eventually';

/** Writes items in the format of `secureStore.web.ts`. The page must be on the app's origin. */
export const writeSecureItems = (page: Page, items: Record<string, unknown>) =>
  page.evaluate(async items => {
    const put = (databaseName: string, storeName: string, key: string, value: unknown) =>
      new Promise((resolve, reject) => {
        const request = indexedDB.open(databaseName);
        // Runs only when the database is new; an existing one must already have the store.
        request.onupgradeneeded = () => request.result.createObjectStore(storeName);
        request.onerror = () => reject(request.error);
        request.onsuccess = () => {
          const transaction = request.result.transaction(storeName, 'readwrite');
          transaction.objectStore(storeName).put(value, key);
          // Waits for the whole transaction, since a successful request can still be undone by an
          // abort.
          transaction.oncomplete = resolve;
          transaction.onabort = () => reject(transaction.error);
        };
      });
    const encode = (text: string) => new TextEncoder().encode(text);

    const name = 'AES-GCM';
    // The key can't be exported, but IndexedDB can store the key object itself.
    const sealingKey = await crypto.subtle.generateKey({ name, length: 256 }, false, ['encrypt', 'decrypt']);
    // Replaces any earlier key, so items sealed with that one can't be decrypted any more.
    await put('brimlark-secure-keys', 'keys', 'sealing', sealingKey);
    for (const [key, value] of Object.entries(items)) {
      // AES-GCM needs a fresh IV for each encryption under the same key; it is stored beside the
      // data because decryption needs it too.
      const iv = crypto.getRandomValues(new Uint8Array(12));
      // Binds the data to its storage key: decryption under another key name fails.
      const algorithm = { name, iv, additionalData: encode(key) };
      const data = await crypto.subtle.encrypt(algorithm, sealingKey, encode(JSON.stringify(value)));
      await put('brimlark-secure', 'items', key, { iv, data });
    }
  }, items);

/** Decrypts the secrets that the app has stored, by their keys. */
export const readSecureItems = (page: Page): Promise<Record<string, string>> =>
  page.evaluate(async () => {
    const resultOf = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const open = async (databaseName: string, storeName: string) => {
      const database = await resultOf(indexedDB.open(databaseName));
      return database.transaction(storeName).objectStore(storeName);
    };
    const sealingKey = await resultOf((await open('brimlark-secure-keys', 'keys')).get('sealing'));
    const store = await open('brimlark-secure', 'items');
    // Both requests start before any wait, while the transaction is still active. Both results
    // come in key order, so the same index gives an item and its key.
    const [keys, items] = await Promise.all([resultOf(store.getAllKeys()), resultOf(store.getAll())]);
    const texts = items.map(async ({ iv, data }, index) => {
      const additionalData = new TextEncoder().encode(String(keys[index]));
      const text = await crypto.subtle.decrypt({ name: 'AES-GCM', iv, additionalData }, sealingKey, data);
      // The text is still JSON, so a string written as abc comes back with its quotes.
      return [String(keys[index]), new TextDecoder().decode(text)];
    });
    return Object.fromEntries(await Promise.all(texts));
  });

/** All plain text in the browser's storage. */
export const readStoredText = (page: Page) =>
  page.evaluate(async () => {
    const resultOf = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const contents: unknown[] = [localStorage, sessionStorage, await caches.keys()];
    for (const { name = '' } of await indexedDB.databases()) {
      const database = await resultOf(indexedDB.open(name));
      for (const storeName of Array.from(database.objectStoreNames)) {
        const store = database.transaction(storeName).objectStore(storeName);
        contents.push(await Promise.all([resultOf(store.getAllKeys()), resultOf(store.getAll())]));
      }
    }
    // Buffers and key objects turn into {}, so sealed values stay unreadable here. Quotes inside
    // strings gain a backslash, which is why searches for keys such as entry|["feedItems" have to
    // include it.
    return JSON.stringify(contents);
  });

/** Keeps a transaction open, so that the app's own reads and writes wait until the page is left. */
export const blockStorage = (page: Page) =>
  page.evaluate(
    () =>
      new Promise<void>(resolve => {
        // The app must have created this database and its store before, as nothing here does.
        const opening = indexedDB.open('brimlark');
        opening.onsuccess = () => {
          const store = opening.result.transaction('items', 'readwrite').objectStore('items');
          // A transaction ends once it has no requests left, so each finished count starts
          // another. Repeated calls of `resolve` do nothing.
          const keepOpen = () => {
            store.count().onsuccess = keepOpen;
            resolve();
          };
          keepOpen();
        };
      }),
  );

/** The cache is persisted with a delay: call this before a reload that relies on it. */
export const waitUntilStored = (page: Page, ...texts: string[]) =>
  eventually(async () => {
    const stored = await readStoredText(page);
    const missing = texts.filter(text => !stored.includes(text));
    if (missing.length) throw new Error(`Not in the browser's storage: ${missing.join(', ')}`);
  });

/** A feed's pages are stored before the entry that lists them, so the text alone doesn't make it restorable. */
export const waitUntilHomeFeedStored = (page: Page, text: string) =>
  waitUntilStored(page, text, 'entry|[\\"feedItems\\",\\"home\\"', 'entry|[\\"onboardingState\\"');
