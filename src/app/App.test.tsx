import '@shopify/flash-list/jestSetup';
import { runInThisContext } from 'node:vm';
import { render, screen } from '@testing-library/react-native';
import { walletFromMnemonic } from '@/account/custodyKey';
import { hasScreen } from '@/navigation/screens';
import { stepsWithoutScreen } from '@/routing/computeNextUnauthedRoute';
import { serverConfiguration } from '@/settings';
import { mnemonicStorageKey, privateKeyV2StorageKey } from '@/storage/keys';
import { seededPhrase } from '../../backend/seededPhrase';
import { startBackend } from '../../backend/startBackend';
import { App } from './App';

const mockSecrets = new Map<string, string>();
jest.mock('expo-secure-store', () => ({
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
}));
jest.mock('expo-contacts', () => ({}));
jest.mock('expo-media-library', () => ({}));
jest.mock('react-native-keyboard-controller', () => require('react-native-keyboard-controller/jest'));
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.mock('react-native-webview', () => ({ WebView: 'WebView' }));

let backend: Awaited<ReturnType<typeof startBackend>>;

beforeAll(async () => {
  // Libraries tell that their native parts are missing, and React that the app does things by itself.
  for (const method of ['info', 'warn', 'error'] as const)
    jest.spyOn(console, method).mockImplementation(() => {});
  require('./start/start');
  // What the app still waits for at the end must not keep the tests from ending.
  const begin = setTimeout;
  globalThis.setTimeout = Object.assign(
    (callback: () => void, delay?: number) => begin(callback, delay).unref(),
    begin,
  );
  backend = await startBackend();
  // The phone's own fetch has no native part either.
  const fetchWithNode: typeof fetch = runInThisContext('fetch');
  globalThis.fetch = (address, options) =>
    fetchWithNode(String(address).replace(serverConfiguration.baseApiUrl, backend.url), options);
});
afterAll(() => backend.close());

test('a sign-up passes over no step that has its screen', () => {
  expect(stepsWithoutScreen.filter(hasScreen)).toEqual([]);
});

test('a phone without a key offers to sign in', async () => {
  await render(<App />);
  await screen.findByRole('button', { name: 'Create account' });
});

test('a phone with a key opens on the feed', async () => {
  const { privateKey } = walletFromMnemonic({ mnemonic: seededPhrase });
  mockSecrets.set(mnemonicStorageKey, JSON.stringify(seededPhrase));
  mockSecrets.set(privateKeyV2StorageKey, JSON.stringify(privateKey));
  await render(<App />);
  await screen.findAllByRole('button', { name: 'Like' });
  await screen.findByRole('tab', { name: 'Home' });
});
