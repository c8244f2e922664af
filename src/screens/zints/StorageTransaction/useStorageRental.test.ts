/*
 * Checks how useStorageRental reads a payment_required refusal, which depends on what came before
 * it. After an attempt that got no response, the payment was used by that attempt and the rental
 * counts as completed; after a plain refusal, or at once, it doesn't. Each failure gets a freshly
 * mounted hook, as if the screen had been opened again.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { findPaidStorage } from '@/account/purchaseFlow';
import { VellomireApiError } from '@/api/client/apiErrors';
import { setErrorReporter } from '@/errors/trackError';
import { setItem } from '@/storage/items';
import { startedPurchasesKey } from '@/storage/keys';
import { useStorageRental } from './useStorageRental';

/**
 * The mock prefix matters: Jest moves jest.mock calls above the imports and lets their factories
 * use outer variables with such names. Both are read when a hook runs, by which time they are set.
 */
const mockRent = jest.fn();
const mockShow = jest.fn();
jest.mock('@/account/Wallet', () => ({ useWallet: () => ({ getAddress: () => '0x1' }) }));
jest.mock('@/api/purchases/storage', () => ({
  runningRental: () => ({ find: () => undefined }),
  useRentStorage: () => mockRent,
  useSimulateRentStorage: () => async () => {},
}));
jest.mock('@/api/purchases/onchainAction', () => ({ usePollForOnchainAction: () => async () => {} }));
jest.mock('@/components/toasts/useRootToast', () => ({ useRootToast: () => ({ show: mockShow }) }));
jest.mock('@/routing/useNavigateAfterWork', () => ({ useNavigateAfterWork: () => async () => true }));

const refusal = (reason: string) => ({ status: 400, responseData: { errors: [{ reason }] } });
const unpaid = refusal('payment_required');

test.each([
  ['after an attempt without a response is that attempt’s', [{ hasTimedOut: true }, unpaid], 'completed'],
  ['after a refusal was never made', [refusal('unknown'), unpaid], 'pending'],
  ['at once was never made', [unpaid], 'pending'],
])('a rental whose payment is missing %s', async (_, failures, expected) => {
  setErrorReporter(() => {});
  const rental = { productPurchaseTrackingId: 'paid', units: 3 };
  const paid = { address: '0x1', trackingId: 'paid', units: 3 };
  // Puts the payment on record under its type and address, where findPaidStorage finds it.
  await setItem({ key: startedPurchasesKey, value: { 'rent-storage:0x1': paid } });
  // Toasts are counted per case below, so the calls of the case before must go.
  mockShow.mockClear();
  let state: string | undefined;
  for (const [index, failure] of failures.entries()) {
    // The record has to be there before each attempt, or a failed one could not be repeated.
    expect(await findPaidStorage('0x1')).toEqual(rental);
    mockRent.mockRejectedValueOnce(new VellomireApiError({ endpointName: 'rentStorage', ...failure }));
    const { result, unmount } = await renderHook(() => useStorageRental(rental));
    await waitFor(() => {
      state = result.current;
      // An attempt adds either a toast or the completion. A timeout gives 1 + 0 = 1 and the
      // completing second attempt 1 + 1 = 2; two refusals give 2 + 0 = 2.
      expect(mockShow.mock.calls.length + Number(state === 'completed')).toBe(index + 1);
    });
    await unmount();
  }
  expect(state).toBe(expected);
  // However the case ends, the record is gone, so the payment isn't offered again.
  expect(await findPaidStorage('0x1')).toBeUndefined();
});
