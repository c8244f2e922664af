/*
 * Checks when the marker under unsavedAccountKey outlives a proposal. The marker says that the
 * backend may have accepted this key, so it must remain after a lost response and go after a clear
 * answer. Each row gives the answers to successive attempts and the marker expected at the end.
 */
import { act, renderHook } from '@testing-library/react-native';
import { VellomireApiError } from '@/api/client/apiErrors';
import { unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { useProposeRecovery } from './useProposeRecovery';

/**
 * Jest hoists the mock calls above these lines and lets their factories refer to outside variables
 * only if the names start with "mock".
 */
const mockCreate = jest.fn();
const mockSignDigest = async () => '0x1';

jest.mock('@/account/Wallet', () => ({ useWallet: () => ({ address: 'new', signDigest: mockSignDigest }) }));
jest.mock('@/account/RecoveryStore', () => ({
  useRecoveryStore: () => ({ startData: { token: 't', email: 'e' }, storeRecovery: async () => {} }),
}));
jest.mock('@/analytics/useAnalytics', () => ({ useAnalytics: () => ({ trackEvent: () => {} }) }));
jest.mock('@/api/signIn/recovery', () => ({ useCreateRecovery: () => mockCreate }));
jest.mock('@/components/toasts/useFailureToast', () => ({ useFailureToast: () => () => {} }));
jest.mock('@/components/toasts/useRootToast', () => ({ useRootToast: () => ({}) }));
jest.mock('@/routing/useNavigationMethods', () => ({
  useNavigationMethods: () => ({ afterWork: () => {} }),
}));

/**
 * Without a status, the error stands for a request that got no response.
 */
const fail = (status?: number) => async () => {
  throw new VellomireApiError({ endpointName: 'createRecovery', status });
};

const accept = async () => ({ result: { recovery: { id: 'r' } } });

test.each([
  ['was accepted', [accept], undefined],
  ['was refused', [fail(400)], undefined],
  ['got no response', [fail()], 'new'],
  ['got no response, and was refused the next time', [fail(), fail(400)], 'new'],
])('whether the new key may have the account, once its proposal %s', async (_, answers, unsaved) => {
  // Storage is shared by the rows, and a marker left by an earlier one would count as a previous
  // attempt.
  storage.delete(unsavedAccountKey);
  const { result } = await renderHook(useProposeRecovery);
  for (const answer of answers) {
    // Signs before answering, as the hook writes the marker while signing. In the last row the
    // first attempt leaves 'new' behind, so the refusal of the second must not delete it.
    mockCreate.mockImplementation(async ({ signDigest }) => {
      await signDigest('0x2');
      return answer();
    });
    await act(() => result.current.propose());
  }
  expect(storage.getString(unsavedAccountKey)).toBe(unsaved);
});
