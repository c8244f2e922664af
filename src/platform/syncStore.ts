import { createMMKV } from 'react-native-mmkv';

/** Synchronous key-value storage for small values; also works in browsers. */
export const syncStore = createMMKV();
