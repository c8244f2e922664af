/*
 * Checks the hooks around the shared `tapGuard`: which fee changes restart it, and that an arrival
 * guard stays open once it has opened.
 */
import { act, renderHook } from '@testing-library/react-native';
import { restTime, tapGuard } from './tapGuard';
import { useArrivalGuard, useGuardedRise } from './useTapGuard';

// Each fee is compared with the one before it: 10.5 to 11 stays below the limit of 11.55, while
// 10.5 to 12 exceeds it.
test.each([
  ['the first fee', [undefined, 10], false, 0],
  ['a first fee that comes late', [undefined, 10], true, 1],
  ['what blocks add', [10, 10.5, 11, 10.2], false, 0],
  ['a notable rise', [10, 10.5, 12], false, 1],
])('%s', async (_, fees, isOpen, restarts) => {
  jest.spyOn(tapGuard, 'accepts').mockReturnValue(isOpen);
  const restart = jest.spyOn(tapGuard, 'restart');
  // The spy is shared by all cases, so calls from earlier ones have to be cleared.
  restart.mockClear();
  const { rerender } = await renderHook<void, { fee?: number }>(({ fee }) => useGuardedRise(fee), {
    initialProps: {},
  });
  for (const fee of fees) await rerender({ fee });
  expect(restart).toHaveBeenCalledTimes(restarts);
});

test('taps on other controls only close a guard that has not opened yet', async () => {
  jest.useFakeTimers();
  const { result } = await renderHook(useArrivalGuard);
  const restAfterTap = (time: number) =>
    act(async () => {
      tapGuard.restart();
      jest.advanceTimersByTime(time);
    });
  // The last step closes the shared guard and leaves it no time to reopen, yet the hook still
  // reports open.
  for (const [time, isOpen] of [
    [restTime - 1, false],
    [restTime, true],
    [0, true],
  ] as const) {
    await restAfterTap(time);
    expect(result.current).toMatchObject({ isOpen });
    expect(result.current.accepts()).toBe(isOpen);
  }
});
