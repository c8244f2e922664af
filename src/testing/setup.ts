import 'react-native-gesture-handler/jestSetup';

jest.mock('react-native-worklets', () => require('react-native-worklets/src/mock'));
jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
// The synchronous store keeps to memory in tests, but still asks for its native part.
jest.mock('react-native-nitro-modules', () => ({ NitroModules: {} }));
