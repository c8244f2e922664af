/*
 * Checks what the payer is told about an earlier payment when the sheet opens again, and about one
 * whose answers were lost. `openSheet` renders `usePayment` beside the repeat warning for the same
 * payee, over a mocked wallet, account and chain reader. The wallet type and unanswered payments
 * outlive a test, so the order of the tests matters, and the last one uses another payee and
 * amount.
 */
import { act, waitFor } from '@testing-library/react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { renderWithApi } from '@/testing/renderWithApi';
import { base } from '@/wallet/chains';
import { usdcTransfer } from '@/wallet/pay/usdc';
import { userRejectedError } from '@/wallet/providerErrors';
import { TransactionInDoubtError } from '@/wallet/transactions/inDoubt';
import { partsOf } from '@/wallet/transactions/samePayment';
import { useUnderWayText } from '@/wallet/transactions/underWay';
import { usePayment } from './usePayment';
import { useRepeatedPayment } from './useRepeatedPayment';

/**
 * By default the promise never settles, like a wallet app that never answers.
 */
const mockSendTransaction = jest.fn((): Promise<unknown> => new Promise(() => {}));
let mockWalletType = 'coinbase';
const mockAddress = '0x00000000000000000000000000000000000000a1';
jest.mock('@/account/signedIn', () => ({ useCurrentUser_UNSAFE: () => ({ zun: 1 }) }));
const mockShow = jest.fn();
jest.mock('@/components/toasts/useRootToast', () => ({ useRootToast: () => ({ show: mockShow }) }));
/**
 * Each receipt reports success, so a followed transaction counts as made.
 */
const mockReader = { getTransactionReceipt: async () => ({ status: 'success' }) };
jest.mock('@/wallet/rpc/EthereumRpc', () => ({
  useEthereumRpc: () => ({ getBaseReader: async () => mockReader }),
}));
jest.mock('@/wallet/RootConnectedWallet', () => ({
  usePreferredWallet: () => ({
    type: mockWalletType,
    address: mockAddress,
    createWalletClient: async () => ({ sendTransaction: mockSendTransaction }),
  }),
}));

/**
 * The warning is asked for at 5_000_000n units, $5.00, so a test that expects it must pay exactly
 * that.
 */
const openSheet = (payee = { zun: 2 } as UserRecord) =>
  renderWithApi(
    () => ({
      ...usePayment(payee),
      repeatText: useRepeatedPayment(payee, mockAddress, mockAddress, 5_000_000n),
    }),
    {},
  );

test('a payment that a wallet app was handed without an answer is told of for a day', async () => {
  const first = await openSheet();
  expect(first.result.current.repeatText).toBeUndefined();
  await act(async () => first.result.current.pay(mockAddress, 5_000_000n));
  expect(mockSendTransaction).toHaveBeenCalledTimes(1);
  await first.unmount();

  const second = await openSheet();
  expect(second.result.current.repeatText).toContain('may already have been made');
  // Seven days in milliseconds, well past the one day for which the warning lasts.
  const nextWeek = Date.now() + 7 * 86_400_000;
  const clock = jest.spyOn(Date, 'now').mockReturnValue(nextWeek);
  expect((await openSheet()).result.current.repeatText).toBeUndefined();
  clock.mockRestore();
  // A refusal settles the matter: it must reach `error`, and the next sheet must no longer warn.
  // It also shows that this sheet didn't take up the first transfer, since `pay` does nothing
  // while there is one.
  mockSendTransaction.mockRejectedValueOnce(userRejectedError());
  await act(async () => second.result.current.pay(mockAddress, 5_000_000n));
  expect(second.result.current.error).toBe('Transaction rejected in wallet.');
  await second.unmount();
  expect((await openSheet()).result.current.repeatText).toBeUndefined();
});

test("the embedded wallet's payment is told of before it is signed, also in another tab and in the wallet", async () => {
  mockWalletType = 'brimlark';
  const first = await openSheet();
  await act(async () => first.result.current.pay(mockAddress, 5_000_000n));
  const second = await openSheet();
  await waitFor(() => expect(second.result.current.repeatText).toContain('still under way'));
  // Built with payer zun 0, while the sheet pays as 1. The wallet's own review must recognise the
  // payment all the same.
  const send = {
    account: mockAddress,
    chain: base,
    ...(await usdcTransfer({ recipient: mockAddress, units: 5_000_000n, payerZun: 0 })),
  } as const;
  const review = await renderWithApi(() => useUnderWayText('payment', partsOf(send)), {});
  await waitFor(() => expect(review.result.current).toContain('still under way'));
});

test('a payment whose answers were lost is told of once it is known to have been made', async () => {
  mockWalletType = 'brimlark';
  const { result, requests } = await openSheet({ zun: 3, username: 'otto' } as UserRecord);
  // The wallet call fails, yet the error carries a hash that can be followed. "You paid" is
  // expected once the receipt confirms it: 6_000_000n units read as $6.00.
  mockSendTransaction.mockRejectedValueOnce(new TransactionInDoubtError({ hash: '0x7', nonce: 0 }));
  await act(async () => result.current.pay(mockAddress, 6_000_000n));
  await waitFor(() => expect(mockShow).toHaveBeenLastCalledWith('You paid @otto $6.00'));
  expect(requests).toContain(
    'POST /v2/complete-peer-to-peer-payment {"transactionHash":"0x7","targetZun":3}',
  );
});
