/*
 * Checks that a row on screen updates its age and a computed excerpt as the clock advances,
 * without new props. `usePerformPress` is mocked because the real one throws without a provider.
 */
import { act, render, screen } from '@testing-library/react-native';
import { NotificationRow } from './NotificationRow';

jest.mock('./NotificationActions', () => ({ usePerformPress: () => () => {} }));

afterEach(() => jest.useRealTimers());

test('the times of a row stay current while it is on screen', async () => {
  // Has to precede `Date.now()` and the render, so that both use the fake clock.
  jest.useFakeTimers();
  const now = Date.now();
  const row = {
    icon: { frameIconUrl: undefined },
    heading: 'Low tide',
    timestamp: now,
    excerpt: (later: number) => `For ${(later - now) / 3_600_000}h`,
  };
  await render(<NotificationRow id="1" type="frame-generic" row={row} />);
  screen.getByText('now');
  // One hour in milliseconds, so the excerpt's division gives exactly 1.
  await act(() => jest.advanceTimersByTimeAsync(3_600_000));
  screen.getByText('1h');
  screen.getByText('For 1h');
});
