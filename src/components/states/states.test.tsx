/*
 * Checks the timed spinner of the refresh button and the three outcomes of a long-press reset.
 * Fake timers step through the one-second delays, and a stubbed alert answers the confirmation.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Alert } from 'react-native';
import { useWallet } from '@/account/Wallet';
import { Empty } from './Empty';
import { ErrorIconWithDebugActions } from './ErrorIconWithDebugActions';

jest.mock('@/account/Wallet');

beforeEach(() => jest.useFakeTimers());
// Restores the real clock, so that the fake one doesn't outlast a test.
afterEach(() => jest.useRealTimers());

test('the refresh button spins for a second, whatever the refresh does', async () => {
  // This promise never settles, so only the timer can end the spinner.
  const refresh = jest.fn(() => new Promise(() => {}));
  await render(<Empty message="Nothing here" refresh={refresh} />);
  await fireEvent.press(screen.getByLabelText('Refresh'));
  // Pressed while the spinner is showing, which must not refresh again.
  await fireEvent.press(screen.getByLabelText('Refresh'));
  expect(refresh).toHaveBeenCalledTimes(1);
  expect(screen.getByLabelText('Loading')).toBeTruthy();
  await act(() => jest.advanceTimersByTime(1000));
  expect(screen.queryByLabelText('Loading')).toBeNull();
});

// With a key the cached value stays, because the reset leaves the cache alone on that path and
// `signOut` is a mock.
test.each([
  ['without a key clears the cache', undefined, 'Reset', { cached: undefined, signOuts: 0, resets: 1 }],
  ['with a key signs out', '0x1', 'Reset', { cached: 1, signOuts: 1, resets: 0 }],
  ['that is cancelled does nothing', '0x1', 'Cancel', { cached: 1, signOuts: 0, resets: 0 }],
])('a reset %s', async (_, address, response, expected) => {
  const signOut = jest.fn();
  const onReset = jest.fn();
  jest.mocked(useWallet).mockReturnValue({ address, signOut } as never);
  jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, buttons) => {
    // Presses the alert button whose text matches the case, as a user would.
    buttons?.find(({ text }) => text === response)?.onPress?.();
  });
  // Unused entries are never collected, so a missing value can only mean that the reset cleared
  // it.
  const queryClient = new QueryClient({ defaultOptions: { queries: { gcTime: Infinity } } });
  queryClient.setQueryData(['feed'], 1);

  await render(
    <QueryClientProvider client={queryClient}>
      <ErrorIconWithDebugActions connectionError={false} onReset={onReset} />
    </QueryClientProvider>,
  );
  await fireEvent(screen.getByRole('button'), 'longPress');
  // The async variant also lets promises run, as the reset awaits its confirmation before it
  // starts its timer.
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect({
    cached: queryClient.getQueryData(['feed']),
    signOuts: signOut.mock.calls.length,
    resets: onReset.mock.calls.length,
  }).toEqual(expected);
});
