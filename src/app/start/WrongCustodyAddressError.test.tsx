/*
 * Drives the sign-out on the custody notice without its real button, wallet or dialogs. The mocks
 * record what happens in a shared list, from which the second test reads the order.
 */
import { render, waitFor } from '@testing-library/react-native';
import type { SwipeToConfirm } from '@/components/buttons/SwipeToConfirm';
import { pushService } from '@/platform/pushService';
import { unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { WrongCustodyAddressError } from './WrongCustodyAddressError';

/**
 * Holds the handler from the latest render, so that a test can confirm without simulating a swipe
 * gesture.
 */
let mockSwipe: Parameters<typeof SwipeToConfirm>[0]['onConfirmed'] | undefined;
/**
 * Jest lifts the mocks above these declarations and lets their factories refer to outer variables
 * whose names start with "mock".
 */
const mockSteps: string[] = [];
const mockSignOut = jest.fn(async () => void mockSteps.push('sign out'));

jest.mock('@/storage/items', () => ({
  ...jest.requireActual('@/storage/items'),
  // A stored phrase has to exist, or there would be nothing to offer.
  readSecureItem: async () => 'legal winner thank',
}));
jest.mock('@/platform/askToChoose', () => ({
  // Records the dialog's title and resolves to undefined, as if no option had been chosen.
  askToChoose: async ({ title }: { title: string }) => void mockSteps.push(title),
}));
jest.mock('@/platform/pushService', () => ({ pushService: { unregister: jest.fn(async () => {}) } }));
jest.mock('@/account/Wallet', () => ({ useWallet: () => ({ address: '0x1', signOut: mockSignOut }) }));
jest.mock('./StartNotice', () => ({ StartNotice: ({ children }: { children: unknown }) => children }));
jest.mock('@/components/buttons/SwipeToConfirm', () => ({
  SwipeToConfirm: ({ onConfirmed }: { onConfirmed: typeof mockSwipe }) => {
    mockSwipe = onConfirmed;
    return null;
  },
}));

test('a phone whose account has moved gets none of its notifications once it is signed out', async () => {
  const onSignedOut = jest.fn();
  await render(<WrongCustodyAddressError error={new Error('moved')} onSignedOut={onSignedOut} />);
  mockSwipe?.();
  await waitFor(() => expect(onSignedOut).toHaveBeenCalled());
  expect(mockSignOut).toHaveBeenCalled();
  // Checks the mocked service, so the real code that leaves the push system runs in between.
  expect(pushService.unregister).toHaveBeenCalled();
});

test('a moved account’s phrase is offered before it is deleted, if nobody has seen it', async () => {
  // The first test has already recorded a sign-out, which would satisfy the wait below too early.
  // The array is emptied in place because the mocks push to this same one.
  mockSteps.length = 0;
  // The same address as the mocked wallet's, which marks its phrase as not yet seen.
  storage.set(unsavedAccountKey, '0x1');
  await render(<WrongCustodyAddressError error={new Error('moved')} onSignedOut={() => {}} />);
  mockSwipe?.();
  await waitFor(() => expect(mockSteps).toContain('sign out'));
  // Compares the whole list, so a sign-out before the offer, or a second dialog, fails.
  expect(mockSteps).toEqual(['Save your previous account recovery phrase', 'sign out']);
});
