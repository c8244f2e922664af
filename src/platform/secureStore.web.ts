import { createStore, del, get, set, update } from 'idb-keyval';

type Sealed = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer };

const items = createStore('brimlark-secure', 'items');
const keys = createStore('brimlark-secure-keys', 'keys');

let sealingKey: Promise<CryptoKey> | undefined;

/**
 * A non-extractable key: the page can use it but not read it, so stored values are useless outside this
 * browser profile.
 */
const getSealingKey = () => {
  const load = async () => {
    const known = await get<CryptoKey>('sealing', keys);
    if (known) return known;
    const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, [
      'encrypt',
      'decrypt',
    ]);
    // Another tab may have stored a key first.
    let kept = fresh;
    await update<CryptoKey>(
      'sealing',
      earlier => {
        kept = earlier ?? fresh;
        return kept;
      },
      keys,
    );
    return kept;
  };
  sealingKey ??= load().catch(failure => {
    sealingKey = undefined;
    throw failure;
  });
  return sealingKey;
};

// The item's key is authenticated too, so that stored values can't be swapped.
const algorithm = (key: string, iv: Uint8Array<ArrayBuffer>) => ({
  name: 'AES-GCM',
  iv,
  additionalData: new TextEncoder().encode(key),
});

export const secureStore = {
  getItem: async (key: string): Promise<string | null> => {
    const sealed = await get<Sealed>(key, items);
    if (!sealed) return null;
    const data = await crypto.subtle.decrypt(algorithm(key, sealed.iv), await getSealingKey(), sealed.data);
    return new TextDecoder().decode(data);
  },
  setItem: async (key: string, text: string): Promise<void> => {
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const text8 = new TextEncoder().encode(text);
    const data = await crypto.subtle.encrypt(algorithm(key, iv), await getSealingKey(), text8);
    await set(key, { iv, data } satisfies Sealed, items);
  },
  removeItem: (key: string): Promise<void> => del(key, items),
};
