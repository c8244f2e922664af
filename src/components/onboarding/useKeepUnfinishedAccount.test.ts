import { renderHook } from '@testing-library/react-native';
import { paidRegistrationKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { useKeepUnfinishedAccount } from './useKeepUnfinishedAccount';

const mockPhone: { address?: string; unreadAddress?: string; hasZun?: boolean } = {};
const mockOffer = jest.fn(async () => true);

jest.mock('@/account/Wallet', () => ({
  useWallet: () => ({
    getAddress: () => mockPhone.address,
    finishSignOut: async () => {
      mockPhone.address ??= mockPhone.unreadAddress;
    },
  }),
}));
jest.mock('@/api/onboarding/onboardingState', () => ({
  useCachedOnboardingState: () => ({ result: { state: { hasZun: mockPhone.hasZun } } }),
}));
jest.mock('./storedPhrase', () => ({ offerStoredPhrase: () => mockOffer() }));

test.each([
  ['no key', {}, false],
  ['the same key', { address: 'new', hasZun: true }, false],
  ['a sign-up that has cost nothing yet', { address: 'old' }, false],
  ['a registered account', { address: 'old', hasZun: true }, true],
  ['an account whose key was unreadable at launch', { unreadAddress: 'old', hasZun: true }, true],
  ['an account that is paid for', { address: 'old', paidBy: 'old' }, true],
  ['an account after another that was paid for', { address: 'old', paidBy: 'older' }, false],
])('over %s', async (_, { paidBy = '', ...phone }: typeof mockPhone & { paidBy?: string }, isOffered) => {
  mockOffer.mockClear();
  Object.assign(mockPhone, { address: undefined, unreadAddress: undefined, hasZun: false }, phone);
  storage.set(paidRegistrationKey, paidBy);
  const { result } = await renderHook(useKeepUnfinishedAccount);
  expect(await result.current('new')).toBe(true);
  expect(mockOffer).toHaveBeenCalledTimes(isOffered ? 1 : 0);
});
