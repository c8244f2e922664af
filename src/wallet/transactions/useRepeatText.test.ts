/*
 * Lists two pending payments, a token transfer and a plain one, and checks which of six new
 * payments are told of as possible repeats. The hooks under test and the edits to the list share
 * one render, so each addition reaches the texts.
 */
import { act } from '@testing-library/react-native';
import type { Address } from 'viem';
import { renderWithApi } from '@/testing/renderWithApi';
import { base } from '@/wallet/chains';
import { usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import { transferData } from './buildSend';
import { usePaymentRepeatText } from './useRepeatText';

const token: Address = `0x${'a'.repeat(40)}`;
const receiver: Address = `0x${'b'.repeat(40)}`;
const other: Address = `0x${'c'.repeat(40)}`;

/**
 * Both receivers share the token's address as `to`. Only the call data tells them apart, and it
 * holds the amount too.
 */
const dollars = (to: Address, units: bigint) => ({ to: token, data: transferData(to, units) });
const ether = (to: Address, finney: bigint) => ({ to, value: finney * 10n ** 15n });

const useTexts = () => ({
  ...usePendingTransactionEdits(),
  texts: [
    usePaymentRepeatText(base.id, dollars(receiver, 4_997_000n)),
    usePaymentRepeatText(base.id, ether(receiver, 1_000n)),
    usePaymentRepeatText(base.id, dollars(receiver, 6_000_000n)),
    usePaymentRepeatText(base.id, dollars(other, 5_000_000n)),
    usePaymentRepeatText(base.id, ether(other, 1_000n)),
    usePaymentRepeatText(1, dollars(receiver, 5_000_000n)),
  ],
});

test('a payment of the same dollars is told of although the price has moved', async () => {
  const { result } = await renderWithApi(useTexts, {});
  const payments = [dollars(receiver, 5_000_000n), ether(receiver, 1_003n)];
  // Reads `result.current` again for each payment, so that the second is added with the functions
  // of the latest render.
  for (const [nonce, request] of payments.entries())
    await act(() =>
      result.current.addPendingTransaction({
        address: other,
        chain: base,
        txHash: `0x${nonce}`,
        nonce,
        request,
        metadata: { type: 'send', target: { type: 'address', address: receiver } },
      }),
    );
  const told = expect.stringContaining('may already have been made');
  // 4,997,000 and 5,000,000 units both round to step 1550, and 1,000 and 1,003 finney are at most
  // one step apart, within the reach of two. The others differ in one thing each: 6,000,000 units
  // are about 18 steps away, two go to another receiver, and the last is on another chain.
  expect(result.current.texts).toEqual([told, told, undefined, undefined, undefined, undefined]);
});
