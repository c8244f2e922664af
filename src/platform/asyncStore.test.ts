import { asyncStore } from './asyncStore';

jest.mock('@react-native-async-storage/async-storage', () => {
  const textOf = (key: string) => (key === 'empty' ? '' : null);
  require('react-native').NativeModules.RNCAsyncStorage = {
    multiGet: (keys: string[], done: (error: null, pairs: unknown) => void) =>
      done(
        null,
        keys.map(key => [key, textOf(key)]),
      ),
  };
  return jest.requireActual('@react-native-async-storage/async-storage');
});

test('an empty text is not a missing one', async () => {
  expect([await asyncStore.getItem('empty'), await asyncStore.getItem('missing')]).toEqual(['', null]);
});
