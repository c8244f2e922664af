/*
 * Tests useResume with a real custody key manager on a fake secure store, while navigation, the
 * onboarding request and the auth token are mocked. The tests share that manager and depend on
 * their order: the first generates the wallet without which resume would throw in the second.
 */
import { renderHook } from '@testing-library/react-native';
import { createCustodyKeyManager } from '@/account/custodyKeyManager';
import { recoveryAddressKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { useResume } from './useResume';

/**
 * The mock prefix matters: Jest hoists the jest.mock calls above these lines and rejects factories
 * that refer to outer variables without it.
 */
const mockManager = createCustodyKeyManager({ onChange: () => {}, dropAccountData: () => {} });
/**
 * Called only when resume goes on to a sign-up step, so its calls show which way resume went.
 */
const mockAdvance = jest.fn();
const mockSetAuthToken = jest.fn(async () => {});
const mockToken = { secret: 'of the sign-up' };

jest.mock('@react-navigation/native', () => ({ useNavigation: () => ({ isFocused: () => true }) }));
jest.mock('@/platform/secureStore', () => require('@/testing/fakeSecureStore'));
jest.mock('@/account/Wallet', () => ({ useWallet: () => mockManager }));
jest.mock('@/account/AuthToken', () => ({ useAuthToken: () => ({ setAuthToken: mockSetAuthToken }) }));
jest.mock('@/api/client/VellomireApiClientProvider', () => ({ useVellomireApiClient: () => ({}) }));
jest.mock('@/api/onboarding/onboardingState', () => ({
  // The empty state leaves hasOnboarding undefined. Resume therefore sees no sign-up under way,
  // which the recovery check in the second test relies on.
  fetchOnboardingStateAndAuthToken: async () => ({ result: { state: {}, token: mockToken } }),
  useStoreOnboardingState: () => () => {},
}));
jest.mock('@/components/onboarding/useAdvance', () => ({ useAdvance: () => mockAdvance }));

test('a sign-up that goes on ends a slow sign-in, and uses none of its token', async () => {
  await mockManager.generateWallet();
  // Begun before resume, whose own beginSignIn must then make this check return false.
  const isLatestSignIn = mockManager.beginSignIn();
  const { result: resume } = await renderHook(useResume);
  await resume.current();
  expect(isLatestSignIn()).toBe(false);
  expect(mockSetAuthToken).toHaveBeenCalledWith({ authToken: mockToken });
});

test('a start during a recovery doesn’t go on with a sign-up, unless the user wants that', async () => {
  storage.set(recoveryAddressKey, mockManager.getAddress() ?? '');
  // The first test has already called this mock; without clearing, the check for no calls would
  // fail.
  mockAdvance.mockClear();
  const { result: resume } = await renderHook(useResume);
  await resume.current({ isAtStart: true });
  expect(mockAdvance).not.toHaveBeenCalled();
  await resume.current();
  expect(mockAdvance).toHaveBeenCalled();
});
