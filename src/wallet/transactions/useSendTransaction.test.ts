/*
 * Starts a payment that can't get past its first request to the chain, closes its screen, and
 * checks that reviews of about the same amount tell of it until it fails. The sender and the
 * reviews are rendered apart and share only the turns that the send holds.
 */
import { act, waitFor } from '@testing-library/react-native';
import { renderWithApi } from '@/testing/renderWithApi';
import { base } from '@/wallet/chains';
import type { PricedTxData } from './buildSend';
import { partsOf } from './samePayment';
import { useUnderWayText } from './underWay';
import { useSendTransaction } from './useSendTransaction';

/**
 * Stays open until the test rejects it, which keeps the send waiting before its limits are checked
 * and anything is signed.
 */
const mockNode = Promise.withResolvers();
jest.mock('./useTransactionTools', () => ({
  useTransactionTools: () => ({ getPublicClient: () => mockNode.promise }),
}));

const payment: PricedTxData = {
  account: '0xa1',
  chain: base,
  to: '0xb2',
  value: 5_000n,
  gas: 21_000n,
  maxFeePerGas: 1n,
  maxPriorityFeePerGas: 1n,
  metadata: { type: 'send', target: { type: 'address', address: '0xb2' } },
};

const useTextFor = (value: bigint) => useUnderWayText('payment', partsOf({ ...payment, value }));

test('a payment whose screen has closed is told of in the review of an equal one, before it is signed', async () => {
  const { result, unmount } = await renderWithApi(() => useSendTransaction(jest.fn()), {});
  // Not awaited within `act`: the send can't end before the node answers.
  await act(async () => void result.current.send(payment));
  await unmount();
  // 5,000 is at step 856, so the send holds 854 to 858. 4,903 falls on 854 and 5,100 on 858, both
  // held, but 5,160 falls on 859.
  const review = await renderWithApi(() => [4_903n, 5_100n, 5_160n].map(useTextFor), {});
  const told = expect.stringContaining('still under way');
  await waitFor(() => expect(review.result.current).toEqual([told, told, undefined]));
  // The failure is reported rather than thrown, so the execution ends and its turns are free
  // again.
  await act(async () => mockNode.reject(new Error('Offline')));
  await waitFor(() => expect(review.result.current).toEqual([undefined, undefined, undefined]));
});
