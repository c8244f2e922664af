import { act, renderHook } from '@testing-library/react-native';
import { VellomireApiError } from '@/api/client/apiErrors';
import { unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { useProposeRecovery } from './useProposeRecovery';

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

const fail = (status?: number) => async () => {
  throw new VellomireApiError({ endpointName: 'createRecovery', status });
};

test.each([
  ['was accepted', async () => ({ result: { recovery: { id: 'r' } } }), undefined],
  ['was refused', fail(400), undefined],
  ['got no response', fail(), 'new'],
])('whether the new key may have the account, once its proposal %s', async (_, answer, unsaved) => {
  mockCreate.mockImplementation(async ({ signDigest }) => {
    await signDigest('0x2');
    return answer();
  });
  const { result } = await renderHook(useProposeRecovery);
  await act(() => result.current.propose());
  expect(storage.getString(unsavedAccountKey)).toBe(unsaved);
});
