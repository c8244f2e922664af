import { act, renderHook } from '@testing-library/react-native';
import { holdTurn, useWasUnderWay } from './underWay';

test.each([
  ['goes on telling of an equal payment that ends while it is read', 2, true],
  ['has nothing to tell if a busy browser only says late that there is none', 1, false],
])('a review %s', async (name, waits, isTold) => {
  jest.useFakeTimers();
  const { promise, resolve } = Promise.withResolvers<void>();
  holdTurn([name], promise);
  const { result } = await renderHook(() => useWasUnderWay([name]));
  expect(result.current).toBe(false);
  for (let count = 0; count < waits; count += 1) await act(() => jest.advanceTimersByTimeAsync(350));
  expect(result.current).toBe(true);
  await act(async () => resolve());
  expect(result.current).toBe(isTold);
  jest.useRealTimers();
});
