import { getRandomValues } from 'expo-crypto';

// Phones have no `crypto` of their own. Libraries look for it once, while they load: import this before them.
if (!globalThis.crypto?.getRandomValues) {
  Object.defineProperty(globalThis, 'crypto', {
    value: { ...globalThis.crypto, getRandomValues },
    configurable: true,
  });
}
