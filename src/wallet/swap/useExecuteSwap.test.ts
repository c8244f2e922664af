/*
 * Runs the swap hook against a wallet client factory that the tests leave hanging or make fail, so
 * no swap here gets as far as a signature. What counts is what the hook reports meanwhile: its own
 * state while mounted, the callback once unmounted, and the text that other screens read. The
 * mocks are shared and not reset here, so the checks on their calls rely on the order of the
 * tests.
 */
import { act, waitFor } from '@testing-library/react-native';
import type { SuccessfulSwapQuote } from '@/api/records/SwapQuote';
import { buildSwapQuoteKey } from '@/api/wallet/swaps';
import { renderWithApi } from '@/testing/renderWithApi';
import { HeldUpError } from '@/wallet/transactions/inDoubt';
import { useUnderWayText } from '@/wallet/transactions/underWay';
import type { SwapIntent } from './checkQuote';
import { useExecuteSwap } from './useExecuteSwap';

/**
 * Never settles unless a test overrides it for one call, which keeps a started swap pending.
 */
const mockCreateWalletClient = jest.fn((): Promise<unknown> => new Promise(() => {}));
jest.mock('@/wallet/transactions/useTransactionTools', () => ({
  useTransactionTools: () => ({ createWalletClient: mockCreateWalletClient }),
}));

const side = { token: { chain: 'base', chainId: 8453, address: '0x1', symbol: 'A' }, amount: '1' };
const quote: SuccessfulSwapQuote = { success: true, route: 'relay', price: { sell: side, buy: side } };
const intent = { sellChainId: 8453 } as SwapIntent;

const onUnseenFailure = jest.fn();
const render = () => renderWithApi(() => useExecuteSwap(onUnseenFailure, jest.fn()), {});

// Both presses use the function of the same render, so state set by the first can't stop the
// second; only the ref can.
test('two presses before a render start one swap, which is pending before the wallet is ready', async () => {
  const { result } = await render();
  const { executeSwap } = result.current;
  await act(async () => {
    void executeSwap(quote, intent);
    void executeSwap(quote, intent);
  });
  expect(mockCreateWalletClient).toHaveBeenCalledTimes(1);
  expect(result.current.swapState).toBe('pending');
});

test('a swap that an earlier transaction holds up says so, and can be tried again', async () => {
  const { result } = await render();
  mockCreateWalletClient.mockRejectedValueOnce(new HeldUpError());
  // Can be awaited, as the rejection ends the swap. The retry below meets the promise that never
  // settles, and awaiting it would hang.
  await act(() => result.current.executeSwap(quote, intent));
  expect(result.current).toMatchObject({ refusal: expect.stringContaining('An earlier transaction') });
  expect(result.current.swapState).toBeUndefined();
  await act(async () => void result.current.executeSwap(quote, intent));
  expect(result.current.swapState).toBe('pending');
  expect(onUnseenFailure).not.toHaveBeenCalled();
});

// The last column is the callback's whole argument list: a refusal passes its reason on, any other
// failure passes nothing.
test.each([
  ['refused', new HeldUpError('Wait.'), ['Wait.']],
  ['impossible', new Error('Offline'), []],
])('a swap that turns out to be %s after its screen has closed is told of', async (_, cause, told) => {
  const { result, unmount } = await render();
  const wallet = Promise.withResolvers();
  mockCreateWalletClient.mockReturnValueOnce(wallet.promise);
  let finished: Promise<void> | undefined;
  await act(async () => {
    finished = result.current.executeSwap(quote, intent);
  });
  // Has to come before the rejection, or the hook would show the outcome itself and call nobody.
  await unmount();
  wallet.reject(cause);
  await finished;
  expect(onUnseenFailure.mock.lastCall).toEqual(told);
});

const useTextFor = (sellAmount: string) =>
  useUnderWayText('swap', buildSwapQuoteKey({ ...intent, sellAmount }));

test('a swap is under way from the press on, before anything is signed, until it has ended', async () => {
  const { result, unmount } = await render();
  const wallet = Promise.withResolvers();
  mockCreateWalletClient.mockReturnValueOnce(wallet.promise);
  await act(async () => void result.current.executeSwap(quote, { ...intent, sellAmount: '3' }));
  await unmount();
  // A fresh render, so the text can't come from the hook that started the swap. The amount of 4
  // shows that a different trade isn't held up.
  const review = await renderWithApi(() => [useTextFor('3'), useTextFor('4')], {});
  await waitFor(() =>
    expect(review.result.current).toEqual([expect.stringContaining('still under way'), undefined]),
  );
  await act(async () => wallet.reject(new Error('Offline')));
  await waitFor(() => expect(review.result.current).toEqual([undefined, undefined]));
});
