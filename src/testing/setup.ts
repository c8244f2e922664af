import 'react-native-gesture-handler/jestSetup';
import { timeoutManager } from '@tanstack/react-query';

jest.mock('react-native-worklets', () => require('react-native-worklets/src/mock'));
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
// The synchronous store is in-memory in tests, but still imports its native module.
jest.mock('react-native-nitro-modules', () => ({ NitroModules: {} }));
// The compressor throws on import without its native module.
jest.mock('react-native-compressor', () => ({
  Video: { compress: jest.fn(), cancelCompression: jest.fn() },
  getVideoMetaData: jest.fn(async () => ({ duration: 1 })),
}));
// So do passkeys.
jest.mock('react-native-passkeys', () => ({ create: jest.fn(), get: jest.fn() }));
// The default of one second for `waitFor` and `findBy…` is too short on a busy machine. Configured through a
// mock, so that tests which render nothing don't load the library.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  library.configure({ asyncUtilTimeout: 60_000 });
  return library;
});

/** Garbage-collection timers run for minutes or hours, and must not keep the test process alive. */
const unrefTimer = <Timer>(timer: Timer) => {
  (timer as NodeJS.Timeout).unref();
  return timer;
};
timeoutManager.setTimeoutProvider({
  setTimeout: (callback, delay) => unrefTimer(setTimeout(callback, delay)),
  clearTimeout: timer => clearTimeout(timer),
  setInterval: (callback, delay) => unrefTimer(setInterval(callback, delay)),
  clearInterval: timer => clearInterval(timer),
});
