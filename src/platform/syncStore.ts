import { createMMKV } from 'react-native-mmkv';

/** The small store that answers at once; its library keeps it in the browser too. */
export const syncStore = createMMKV();
