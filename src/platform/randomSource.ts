import { getRandomValues } from 'expo-crypto';

// Polyfills `crypto` on phones. Libraries check for it once at load, so import this before them.
if (!globalThis.crypto?.getRandomValues) {
  Object.defineProperty(globalThis, 'crypto', {
    value: { ...globalThis.crypto, getRandomValues },
    configurable: true,
  });
}
