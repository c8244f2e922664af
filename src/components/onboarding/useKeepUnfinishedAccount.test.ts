/*
 * Checks when replacing a stored key must first offer its phrase to the user. Each case goes
 * through `replaceKey`, which resets the fake phone and the stored marks, renders the hook and
 * calls the returned function with the address 'new'. The tests then compare the returned boolean
 * and the number of offers.
 */
import { renderHook } from '@testing-library/react-native';
import { paidRegistrationKey, unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { useKeepUnfinishedAccount } from './useKeepUnfinishedAccount';

type Phone = { address?: string; unreadAddress?: string; hasZun?: boolean; isOffline?: boolean };
/**
 * Changed in place by `replaceKey`. The mocks read it when they are called, so a case takes effect
 * without mocking again.
 */
const mockPhone: Phone = {};
const mockOffer = jest.fn(async () => true);
const mockAllowReplacement = jest.fn();

jest.mock('@/account/Wallet', () => ({
  useWallet: () => ({
    allowReplacement: mockAllowReplacement,
    getCurrent: () => mockPhone.address && { address: mockPhone.address },
    // The unread address becomes visible through this call alone, so that case fails if the hook
    // calls `getCurrent` before `finishSignOut`.
    finishSignOut: async () => {
      mockPhone.address ??= mockPhone.unreadAddress;
    },
  }),
}));
jest.mock('@/api/onboarding/onboardingState', () => ({
  fetchOnboardingStateAndAuthToken: async () => {
    if (mockPhone.isOffline) throw new Error('offline');
    return { result: { state: { hasZun: !!mockPhone.hasZun } } };
  },
}));
// The arrow function delays reading `mockOffer` until the call, because jest hoists this above the
// constant's declaration.
jest.mock('./storedPhrase', () => ({ offerStoredPhrase: () => mockOffer() }));

type Case = Phone & { paidBy?: string; registeredBy?: string };

const replaceKey = async ({ paidBy, registeredBy = '', ...phone }: Case) => {
  // Forgets past calls but keeps a result queued with `mockResolvedValueOnce`, which the last test
  // sets before coming here; `mockReset` would drop it.
  mockOffer.mockClear();
  // Names every field, so that `Object.assign` also overwrites what the previous case left behind.
  const none: Phone = { address: undefined, unreadAddress: undefined, hasZun: false, isOffline: false };
  Object.assign(mockPhone, none, phone);
  storage.delete(paidRegistrationKey('old'));
  if (paidBy) storage.set(paidRegistrationKey(paidBy), true);
  storage.set(unsavedAccountKey, registeredBy);
  const { result } = await renderHook(useKeepUnfinishedAccount);
  return result.current('new');
};

// The boolean says whether the phrase is offered. With 'older' in both marks and 'old' on the
// phone, neither mark matches and the backend reports no `hasZun`, so the key is replaced without
// an offer.
test.each<[string, Case, boolean]>([
  ['no key', { isOffline: true }, false],
  ['the same key', { address: 'new', hasZun: true }, false],
  ['a sign-up that has cost nothing yet', { address: 'old' }, false],
  ['a registered account', { address: 'old', hasZun: true }, true],
  ['an account whose key was unreadable at launch', { unreadAddress: 'old', hasZun: true }, true],
  ['an account that is being registered', { address: 'old', registeredBy: 'old' }, true],
  ['an account that is paid for', { address: 'old', paidBy: 'old' }, true],
  ['an account after others', { address: 'old', paidBy: 'older', registeredBy: 'older' }, false],
  ['a key that nobody can say the worth of', { address: 'old', isOffline: true }, true],
])('over %s', async (_, phone, isOffered) => {
  expect(await replaceKey(phone)).toBe(true);
  expect(mockOffer).toHaveBeenCalledTimes(isOffered ? 1 : 0);
});

test.each([
  ['could not be offered', false],
  // The sign-in that replaces its key may still fail.
  ['was declined', true],
])('a phrase that %s stays unsaved', async (_, isOffered) => {
  mockAllowReplacement.mockClear();
  mockOffer.mockResolvedValueOnce(isOffered);
  expect(await replaceKey({ address: 'old', registeredBy: 'old' })).toBe(isOffered);
  expect(storage.getString(unsavedAccountKey)).toBe('old');
  expect(mockAllowReplacement).toHaveBeenCalledTimes(isOffered ? 1 : 0);
});
