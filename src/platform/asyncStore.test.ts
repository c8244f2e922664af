/*
 * Runs the real storage library on a fake native module, to check how the store tells empty,
 * missing and unreadable texts apart.
 */
import { asyncStore } from './asyncStore';

jest.mock('@react-native-async-storage/async-storage', () => {
  const texts: Record<string, string> = { empty: '', short: 'text' };
  // Set before the real library is loaded below, as that looks up its native module on loading.
  // The fake fails a whole batch if it holds 'too long'.
  require('react-native').NativeModules.RNCAsyncStorage = {
    multiGet: (keys: string[], done: (error: object | null, pairs?: unknown) => void) =>
      keys.includes('too long')
        ? done({ message: 'Row too big' })
        : done(
            null,
            keys.map(key => [key, texts[key] ?? null]),
          ),
  };
  return jest.requireActual('@react-native-async-storage/async-storage');
});

test('an empty text is not a missing one, and one that is too long fails alone', async () => {
  const keys = ['empty', 'missing', 'short', 'too long'];
  const results = await Promise.allSettled(keys.map(asyncStore.getItem));
  expect(results.map(result => (result.status === 'fulfilled' ? result.value : 'failed'))).toEqual([
    '',
    null,
    'text',
    'failed',
  ]);
});
