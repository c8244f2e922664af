/*
 * Checks the onboarding backup step when the passkey exists but the phrase isn't written to it.
 * Each case fails the first attempt, makes sure the step hasn't moved on, and then leaves by
 * retrying or by skipping. Routing, the wallet and the API are replaced by mocks, while the backup
 * code runs against a fake store and a mocked passkey library.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { create, get } from 'react-native-passkeys';
import { isBackedUpInPasskey } from '@/cryptography/passkeys';
import { stores } from '@/cryptography/stores';
import { secureItems } from '@/testing/fakeSecureStore';
import { PasskeysBackupScreen } from './PasskeysBackupScreen';

/**
 * Jest hoists the jest.mock calls above these constants and lets their factories refer only to
 * outer variables whose names start with "mock". The factories use them inside functions, so they
 * are read after they have been set.
 */
const mockAdvance = jest.fn(() => true);
const mockState = { result: { state: { user: { zun: 1, username: 'ann', displayName: '!1' } } } };

jest.mock('@/platform/secureStore', () => require('@/testing/fakeSecureStore'));
jest.mock('@/platform/passkeySupport', () => ({
  arePasskeysSupported: () => true,
  getPasskeyDomain: () => 'app.test',
}));
// Returns the body itself, so the test renders the step without the navigation around it. That is
// also why the export is cast to a plain component below.
jest.mock('@/components/screen/buildScreen', () => ({ buildScreen: (_: object, Body: unknown) => Body }));
jest.mock('@/routing/useOnFocus', () => ({ useOnFocus: () => {} }));
jest.mock('@/components/onboarding/useAdvance', () => ({ useAdvance: () => mockAdvance }));
jest.mock('@/account/Wallet', () => ({ useWallet: () => ({ address: '0xA', mnemonic: 'a phrase' }) }));
jest.mock('@/account/onboardingState', () => ({ useRefreshOnboardingState: () => async () => mockState }));
jest.mock('@/api/client/VellomireApiClientProvider', () => ({ useVellomireApiClient: () => ({}) }));
jest.mock('@/api/onboarding/onboardingState', () => ({
  fetchOnboardingStateAndAuthToken: async () => mockState,
  useStoreOnboardingState: () => () => {},
}));

const Step = PasskeysBackupScreen as unknown as ComponentType;
const press = async (name: string) => fireEvent.press(await screen.findByRole('button', { name }));
/**
 * Imitates a passkey reply that says whether the large blob, where the phrase goes, was written.
 */
const write = (written: boolean) =>
  ({ response: {}, clientExtensionResults: { largeBlob: { written } } }) as never;

test.each([
  ['Try again', true],
  ['Skip and backup later', false],
])('the step stays when the phrase isn’t written, and "%s" leads on', async (choice, isBackedUp) => {
  // The store and the mock are shared by both cases, so what the first one leaves behind would
  // spoil the second.
  secureItems.clear();
  mockAdvance.mockClear();
  jest.mocked(create).mockResolvedValue({ id: 'credential', response: {} } as never);
  // Only the first reply reports a failed write. "Try again" gets the second, successful one, and
  // "Skip and backup later" never asks for it.
  jest.mocked(get).mockResolvedValueOnce(write(false)).mockResolvedValue(write(true));
  await render(<Step />);

  await press('Continue');
  await screen.findByText('Passkey backup failed');
  // The failure text can appear while the attempt is still busy and the skip button disabled, and
  // a press on a disabled button does nothing.
  await waitFor(() => expect(screen.getByRole('button', { name: 'Skip and backup later' })).toBeEnabled());
  expect(mockAdvance).not.toHaveBeenCalled();

  await press(choice);
  await waitFor(() => expect(mockAdvance).toHaveBeenCalledWith('PasskeysBackup', mockState, 'push'));
  // Both choices advance with the same arguments, so only this check tells a real backup from a
  // skipped one.
  expect(await isBackedUpInPasskey({ ...stores, address: '0xA' })).toBe(isBackedUp);
});
