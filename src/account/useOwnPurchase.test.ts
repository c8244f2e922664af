/*
 * Checks that the hook reports an outcome once, and only for a purchase its own caller started.
 * Each step replaces mockState and rerenders, which plays the part of the shared provider.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useOwnPurchase } from './useOwnPurchase';

let mockState: object;
const mockReset = jest.fn();
jest.mock('./InAppPurchases', () => ({
  useInAppPurchases: () => ({ purchase: async () => {}, resetPurchaseState: mockReset, ...mockState }),
}));

test.each([
  [{ requestedPurchaseSucceeded: true }, 'succeeded'],
  [{ requestedPurchaseFailed: true }, 'failed'],
  [{}, 'unconfirmed'],
])('the outcome %j counts only for the caller’s own purchase', async (outcome, expected) => {
  const onEnd = jest.fn();
  mockReset.mockClear();
  // The outcome is already present at mount, as if left by another purchase, and must not reach
  // onEnd.
  mockState = outcome;
  const { result, rerender } = await renderHook(() => useOwnPurchase(onEnd));
  const change = (state: object) => {
    mockState = state;
    return rerender(undefined);
  };

  // Has to precede the purchase: waiting while nothing is under way would count as ended at once.
  await change({ isPurchaseUnderWay: true });
  await act(() =>
    result.current.purchase({ productId: 'a', onchainTransactionType: 'create-onchain-signer' }),
  );
  expect([onEnd.mock.calls, mockReset.mock.calls, result.current.isWaiting]).toEqual([[], [], true]);

  await change(outcome);
  // Another purchase that starts and succeeds later must add no second call.
  await change({ isPurchaseUnderWay: true });
  await change({ requestedPurchaseSucceeded: true });
  expect([onEnd.mock.calls, mockReset.mock.calls, result.current.isWaiting]).toEqual([
    [[expected]],
    [[]],
    false,
  ]);
});
