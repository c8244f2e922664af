/*
 * Checks that a notice of an equal payment under way stays once it has been shown, and never
 * appears without such a payment. Turns come from in-memory queues that answer late, so the hook
 * has to tell a slow answer from a turn that is taken.
 */
import { act, renderHook } from '@testing-library/react-native';
import { createQueues } from '@/utilities/createQueue';
import { holdTurn, useWasUnderWay } from './underWay';

const mockQueues = createQueues();
/** As in a browser that is busy. */
const mockAnswerTime = 1000;
jest.mock('@/platform/inTurnFor', () => ({
  inTurnFor: async (name: string, task: () => Promise<unknown>) => {
    await new Promise(resolve => setTimeout(resolve, mockAnswerTime));
    // Tasks of one name wait for each other, while those of other names go ahead: the hook's
    // "after" turn arrives though the payment's own is held.
    return mockQueues(name, task);
  },
}));

test.each([
  ['goes on telling of an equal payment that ends while it is read', true],
  ['never tells of one that there is not', false],
])('a review %s', async (name, isUnderWay) => {
  jest.useFakeTimers();
  const { promise, resolve } = Promise.withResolvers<void>();
  // This must come before the hook renders, since whoever asks first gets the turn first.
  if (isUnderWay) holdTurn([name], promise);
  const told: boolean[] = [];
  await renderHook(() => told.push(useWasUnderWay([name])));
  await act(() => jest.advanceTimersByTimeAsync(mockAnswerTime));
  expect(told.at(-1)).toBe(isUnderWay);
  await act(async () => resolve());
  expect(told.at(-1)).toBe(isUnderWay);
  // Looks at every render, so that a notice which only flashed up would fail too.
  expect(told.includes(true)).toBe(isUnderWay);
  jest.useRealTimers();
});
