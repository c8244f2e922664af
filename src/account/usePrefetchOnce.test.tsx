/*
 * Tests when the hook lets screens render and when it runs its prefetch, using a mocked
 * connection, a real query client and fake timers. The first group steps the clock until the hook
 * reports completion; the other tests change the connection and count the prefetch calls.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { useConnectionStatus } from './ConnectionStatus';
import { usePrefetchOnce } from './usePrefetchOnce';

jest.mock('./ConnectionStatus');
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const queryKeys = [['feed']];
const never = () => new Promise<never>(() => {});

/**
 * The hook picks this up at its next render, so a test that connects again must also rerender.
 */
const connect = (isDeviceConnected: boolean, checkConnection: () => Promise<string>) =>
  jest
    .mocked(useConnectionStatus)
    .mockReturnValue({ isDeviceConnected, checkConnection } as ReturnType<typeof useConnectionStatus>);

const render = (prefetch: () => Promise<unknown>, queryClient = new QueryClient()) =>
  renderHook(() => usePrefetchOnce({ provider: 'Test', prefetch, queryKeys }), {
    wrapper: ({ children }: PropsWithChildren) => (
      <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
    ),
  });

/** Returns how many milliseconds the screens were blocked. */
const measureHold = async (
  isCached: boolean,
  checkConnection: () => Promise<string>,
  responseTime?: number,
) => {
  connect(true, checkConnection);
  const queryClient = new QueryClient();
  // Must precede the render, because the hook looks at the cache only for its initial state.
  if (isCached) queryClient.setQueryData(['feed'], 'of last time');
  const prefetch = () =>
    responseTime === undefined ? never() : new Promise(resolve => setTimeout(resolve, responseTime));
  const { result } = await render(prefetch, queryClient);
  // Tests before it advances, so cached data gives 0. A response after 5000 ms arrives during the
  // fiftieth step and is seen when held is 5000.
  for (let held = 0; held <= 10_000; held += 100) {
    if (result.current.hasCompletedPrefetches) return held;
    await act(() => jest.advanceTimersByTimeAsync(100));
  }
  return 'for ever';
};

test.each([
  ['what is cached is shown at once', true, async () => 'GOOD_CONNECTION', 300, 0],
  ['whether the backend responds or not', true, never, undefined, 0],
  ['with nothing cached it waits for the response', false, async () => 'SLOW_CONNECTION', 5000, 5000],
  ['offline there is nothing to wait for', false, async () => 'OFFLINE', undefined, 0],
])('%s', async (_, isCached, checkConnection, responseTime, expected) => {
  expect(await measureHold(isCached, checkConnection, responseTime)).toBe(expected);
});

test('an offline launch prefetches once when the connection returns', async () => {
  const prefetch = jest.fn(async () => {});
  connect(false, async () => 'OFFLINE');
  const { rerender } = await render(prefetch);
  expect(prefetch).not.toHaveBeenCalled();
  connect(true, async () => 'GOOD_CONNECTION');
  await rerender(undefined);
  // Losing the connection reruns the effect, which must not prefetch again.
  connect(false, async () => 'GOOD_CONNECTION');
  await rerender(undefined);
  expect(prefetch).toHaveBeenCalledTimes(1);
});

test('a launch with an unreachable backend prefetches once when it becomes reachable', async () => {
  const prefetch = jest.fn(async () => {});
  // The same mock function serves the whole test, so no dependency of the effect changes from
  // outside and only polling can notice the recovery.
  const checkConnection = jest.fn(async () => 'OFFLINE');
  connect(true, checkConnection);
  await render(prefetch);
  // Covers several polls, 15 seconds apart. Each failure clears hasStarted, which lets the next
  // poll try again.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(prefetch).not.toHaveBeenCalled();
  checkConnection.mockResolvedValue('GOOD_CONNECTION');
  // The next poll starts the prefetch; the rest of the minute leaves time for an unwanted repeat
  // to show.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(prefetch).toHaveBeenCalledTimes(1);
});
