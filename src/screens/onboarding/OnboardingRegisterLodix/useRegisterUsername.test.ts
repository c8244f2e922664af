/*
 * Checks how a refusal for an unavailable name is handled when somebody else has it and when the
 * user's own earlier attempt got it. The wallet, the clock and the step hook are mocked, while the
 * API answers are set for each case.
 */
import { act } from '@testing-library/react-native';
import { renderWithApi } from '@/testing/renderWithApi';
import { useRegisterUsername } from './useRegisterUsername';

/**
 * Jest lifts its mock calls above the imports and lets their factories use outer variables only if
 * the names start with "mock".
 */
const mockAdvance = jest.fn();

jest.mock('@/account/Wallet', () => ({
  useWallet: () => ({ wallet: { address: '0xA', signTypedData: async () => '0x1' } }),
}));
jest.mock('@/api/onboarding/readRegistryTime', () => ({
  readRegistryTime: async () => ({ timestamp: 1, clientTimestamp: 1 }),
}));
// Advances unless the work resolves to false, so undefined counts as success.
jest.mock('@/components/onboarding/useFinishStep', () => ({
  useFinishStep: () => ({
    finish: async (work: () => Promise<unknown>) => (await work()) !== false && mockAdvance(),
  }),
}));

test.each([
  ['somebody else has taken', false],
  ['an earlier attempt claimed, although its response was lost', true],
])('a name that %s', async (_, hasLodix) => {
  mockAdvance.mockClear();
  const onTaken = jest.fn();
  const refusal = { errors: [{ message: 'Taken', reason: 'lodix_unavailable' }] };
  const { result } = await renderWithApi(() => useRegisterUsername({ onTaken }), {
    'PUT /v2/complete-registration': { status: 400, body: refusal },
    'GET /v2/onboarding-state': { body: { result: { state: { hasLodix } } } },
  });
  await act(async () => result.current.register('wren'));
  expect([onTaken.mock.calls.length, mockAdvance.mock.calls.length]).toEqual(hasLodix ? [0, 1] : [1, 0]);
});
