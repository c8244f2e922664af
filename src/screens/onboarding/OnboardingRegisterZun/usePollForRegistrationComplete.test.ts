/*
 * Drives the polling hook with a scripted fetch, fake timers and a wallet address held in a
 * variable, so that a test can change the custody key in the middle of a check. The variables used
 * inside the mock factories begin with "mock" because Jest hoists jest.mock above the imports and
 * rejects other outside names.
 */
import { renderHook } from '@testing-library/react-native';
import { usePollForRegistrationComplete } from './usePollForRegistrationComplete';

let mockAddress = '0xA';
const mockFetchState = jest.fn();
const mockSetAuthToken = jest.fn();
const mockStoreState = jest.fn();

// getAddress reads the variable at call time, so an assignment during a test reaches the running
// poll.
jest.mock('@/account/Wallet', () => ({ useWallet: () => ({ getAddress: () => mockAddress }) }));
jest.mock('@/account/AuthToken', () => ({ useAuthToken: () => ({ setAuthToken: mockSetAuthToken }) }));
jest.mock('@/api/onboarding/onboardingState', () => ({
  fetchOnboardingStateAndAuthToken: () => mockFetchState(),
  useStoreOnboardingState: () => mockStoreState,
}));

const response = (state: object) => ({ result: { state, token: { secret: 'new' } } });
const complete = response({ hasZun: true, hasDelegatedSigner: true });

beforeEach(() => {
  jest.clearAllMocks();
  jest.useFakeTimers();
  mockAddress = '0xA';
});

test('waits for the zun and the signer key, ignoring failed checks', async () => {
  mockFetchState
    .mockResolvedValueOnce(response({ hasZun: true, hasDelegatedSigner: false }))
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValueOnce(complete);
  const { result } = await renderHook(usePollForRegistrationComplete);
  const done = result.current({});
  // The checks run at 0, 3000 and 6000 ms: incomplete, failed, complete. The failed one stores no
  // token, hence two calls below.
  await jest.advanceTimersByTimeAsync(6000);
  expect(await done).toBe(complete);
  expect(mockSetAuthToken).toHaveBeenCalledTimes(2);
});

test('stops silently when the custody key changes', async () => {
  mockFetchState.mockImplementation(async () => {
    mockAddress = '0xB';
    return complete;
  });
  const { result } = await renderHook(usePollForRegistrationComplete);
  const done = result.current({});
  // The key has changed before the response arrives, but the loop ends only after its 3000 ms
  // pause.
  await jest.advanceTimersByTimeAsync(3000);
  expect(await done).toBeUndefined();
  expect(mockSetAuthToken).not.toHaveBeenCalled();
  expect(mockStoreState).not.toHaveBeenCalled();
});
