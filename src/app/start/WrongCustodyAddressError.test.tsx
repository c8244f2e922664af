import { render, waitFor } from '@testing-library/react-native';
import type { SwipeToConfirm } from '@/components/buttons/SwipeToConfirm';
import { pushService } from '@/platform/pushService';
import { WrongCustodyAddressError } from './WrongCustodyAddressError';

let mockSwipe: Parameters<typeof SwipeToConfirm>[0]['onConfirmed'] | undefined;
const mockSignOut = jest.fn(async () => {});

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
  expect(pushService.unregister).toHaveBeenCalled();
});
