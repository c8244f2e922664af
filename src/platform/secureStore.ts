import * as SecureStore from 'expo-secure-store';

const options = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK };

/** The store for secrets, readable after the first unlock of the phone. */
export const secureStore = {
  getItem: (key: string) => SecureStore.getItemAsync(key, options),
  setItem: (key: string, text: string) => SecureStore.setItemAsync(key, text, options),
  removeItem: (key: string) => SecureStore.deleteItemAsync(key, options),
};
