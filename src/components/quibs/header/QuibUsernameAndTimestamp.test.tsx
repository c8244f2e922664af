/*
 * Checks that the age shown beside the name updates by itself as time passes.
 */
import { act, render, screen } from '@testing-library/react-native';
import { QuibUsernameAndTimestamp } from './QuibUsernameAndTimestamp';

afterEach(() => jest.useRealTimers());

test('a quib grows older while it is on screen', async () => {
  // Must precede the render, so that the component's clock and timers are both under the test's
  // control.
  jest.useFakeTimers();
  await render(<QuibUsernameAndTimestamp zun={1} username="ada" timestamp={Date.now()} />);
  screen.getByText('now');
  await act(() => jest.advanceTimersByTimeAsync(3_600_000));
  screen.getByText('1h');
});
