/*
 * Checks that the age in a transaction row is brought up to date by timers alone, without new
 * props.
 */
import { act, render, screen } from '@testing-library/react-native';
import dayjs from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime';
import type { ZintTransaction } from '@/api/records/ZintTransaction';
import { ZintsTransaction } from './ZintsTransaction';

// Provides the `from` method with which the row's age is worded.
dayjs.extend(relativeTime);
afterEach(() => jest.useRealTimers());

test('a transaction grows older while it is on screen', async () => {
  // Comes before the timestamp is taken, so that the transaction and the row share one clock.
  jest.useFakeTimers();
  const transaction = { type: 'receive', memo: 'buy-zints', timestamp: Date.now(), content: { amount: 5 } };
  await render(<ZintsTransaction transaction={transaction as ZintTransaction} />);
  screen.getByText(/seconds/);
  await act(() => jest.advanceTimersByTimeAsync(3_600_000));
  screen.getByText(/hour/);
});
