/*
 * Runs the passkey nudge hook against an in-memory secure store and checks whether it opens the
 * backup screen. The wallet, onboarding state and navigation are mocked with fixed values, so the
 * cases differ just in the stored items and the system version.
 */
import { renderHook } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { stores } from '@/cryptography/stores';
import { setSecureItem } from '@/storage/items';
import { userDismissedPasskeysKey } from '@/storage/keys';
import { secureItems } from '@/testing/fakeSecureStore';
import { usePasskeyNudge } from './usePasskeyNudge';

/**
 * Jest hoists `jest.mock` calls above the other code and lets their factories refer to outer
 * variables whose names start with `mock`. This one is read when `afterWork` runs, by which time
 * it is set.
 */
const mockPush = jest.fn();

jest.mock('expo-device', () => ({ isDevice: true }));
jest.mock('@/platform/secureStore', () => require('@/testing/fakeSecureStore'));
jest.mock('@/account/Wallet', () => ({ useWallet: () => ({ address: '0xA', mnemonic: 'a phrase' }) }));
jest.mock('@/api/onboarding/onboardingState', () => ({
  useCachedOnboardingState: () => ({ result: { state: { user: { zun: 1 } } } }),
}));
jest.mock('@/routing/useNavigationMethods', () => ({
  // Runs the callback at once, so the push is recorded without waiting for any other work.
  useNavigationMethods: () => ({ afterWork: (run: (actions: object) => void) => run({ push: mockPush }) }),
}));

/**
 * Returns a function, so the passkey is written inside the test, after the store has been cleared,
 * and not while the table is built.
 */
const backUp = (address: string) => () =>
  stores.keyStore.updateStoredPasskey('id', {
    credentialId: 'id',
    address,
    zun: 1,
    username: 'ann',
    pfpUrl: '',
  });

test.each<[situation: string, version: string, prepare: () => unknown, isNudged: boolean]>([
  ['only another account has a passkey', '17.2', backUp('0xB'), true],
  ['this account has one', '17.2', backUp('0xA'), false],
  [
    'the user has declined',
    '17.2',
    () => setSecureItem({ key: userDismissedPasskeysKey, value: true }),
    false,
  ],
  ['the system is too old', '16.7', () => {}, false],
])('the passkey nudge when %s', async (_, version, prepare, isNudged) => {
  // The store and the mock are shared by the cases; a passkey or a push left from one would decide
  // the next.
  secureItems.clear();
  mockPush.mockClear();
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(version);
  await prepare();
  await renderHook(usePasskeyNudge);
  // The check awaits nothing but the in-memory store, so it has ended by the next task.
  await new Promise(resolve => setTimeout(resolve));
  expect(mockPush.mock.calls).toEqual(isNudged ? [['PasskeysBackupExistingUser']] : []);
});
