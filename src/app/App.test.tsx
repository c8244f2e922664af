/*
 * Renders the whole app in Node against a local backend and checks which screen it opens on.
 * Native modules are mocked, and secure storage is a map that both tests share. The first test
 * needs that map empty and the second fills it before rendering, so their order matters.
 */
import '@shopify/flash-list/jestSetup';
import { runInThisContext } from 'node:vm';
import { render, screen } from '@testing-library/react-native';
import { walletFromMnemonic } from '@/account/custodyKey';
import { serverConfiguration } from '@/settings';
import { mnemonicStorageKey, privateKeyV2StorageKey } from '@/storage/keys';
import { seededPhrase } from '../../backend/seededPhrase';
import { startBackend } from '../../backend/startBackend';
import { App } from './App';

/**
 * Jest lifts `jest.mock` above the other code and lets a factory refer to outer variables only if
 * their names start with `mock`. The map is read when a function is called, by which time it
 * exists.
 */
const mockSecrets = new Map<string, string>();
jest.mock('expo-secure-store', () => ({
  // A missing key reads as null, as in the real module.
  getItemAsync: async (key: string) => mockSecrets.get(key) ?? null,
  setItemAsync: async (key: string, text: string) => void mockSecrets.set(key, text),
  deleteItemAsync: async (key: string) => void mockSecrets.delete(key),
}));
jest.mock('expo-network', () => ({
  NetworkStateType: {},
  getNetworkStateAsync: async () => ({ isConnected: true, type: 'WIFI' }),
  addNetworkStateListener: () => ({ remove: () => {} }),
}));
jest.mock('expo-notifications', () => ({
  getLastNotificationResponse: () => null,
  addNotificationResponseReceivedListener: () => ({ remove: () => {} }),
  setBadgeCountAsync: async () => true,
  getPermissionsAsync: async () => ({ granted: false }),
  setNotificationHandler: () => {},
}));
jest.mock('expo-contacts', () => ({}));
jest.mock('expo-contacts/legacy', () => ({ getPermissionsAsync: async () => ({ granted: false }) }));
jest.mock('expo-media-library', () => ({}));
jest.mock('react-native-keyboard-controller', () => require('react-native-keyboard-controller/jest'));
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }));

let backend: Awaited<ReturnType<typeof startBackend>>;

beforeAll(async () => {
  // Silence warnings about missing native modules and updates outside `act`.
  for (const method of ['info', 'warn', 'error'] as const)
    jest.spyOn(console, method).mockImplementation(() => {});
  // Required here because an import would run before the console is silenced.
  require('./start/start');
  // Pending timers must not keep the test process alive.
  const begin = setTimeout;
  // `Object.assign` carries the original function's own properties over to the wrapper, which also
  // keeps its type.
  globalThis.setTimeout = Object.assign(
    (callback: () => void, delay?: number) => begin(callback, delay).unref(),
    begin,
  );
  backend = await startBackend();
  // The app's fetch has no native module in tests, so use Node's.
  const fetchWithNode: typeof fetch = runInThisContext('fetch');
  // The backend's address is known only once it has started, so this comes after the await.
  // Addresses without the configured base URL pass unchanged.
  globalThis.fetch = (address, options) =>
    fetchWithNode(String(address).replace(serverConfiguration.baseApiUrl, backend.url), options);
});
afterAll(() => backend.close());

test('a phone without a key offers to sign in', async () => {
  await render(<App />);
  // The query retries until the button appears and throws if it doesn't, so it is the assertion
  // itself.
  await screen.findByRole('button', { name: 'Create account' });
});

test('a phone with a key opens on the feed', async () => {
  const { privateKey } = await walletFromMnemonic({ mnemonic: seededPhrase });
  // Both secrets are stored as JSON, so the strings keep their quotes. They have to be in place
  // before the app renders.
  mockSecrets.set(mnemonicStorageKey, JSON.stringify(seededPhrase));
  mockSecrets.set(privateKeyV2StorageKey, JSON.stringify(privateKey));
  await render(<App />);
  // A feed shows a like button for each of its quibs, and `findByRole` would fail on more than one
  // match.
  await screen.findAllByRole('button', { name: 'Like' });
  await screen.findByRole('tab', { name: 'Home' });
});
