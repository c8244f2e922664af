/*
 * Checks that an inbox time rewrites itself as the day changes, without new props from its parent.
 */
import { act, render, screen } from '@testing-library/react-native';
import { useV3DirectQuibFormattedTimestamp } from './messageMarks';

const RowTime = ({ timestamp }: { timestamp: number }) =>
  useV3DirectQuibFormattedTimestamp({ selfDirectQuib: false, applyInboxStyles: true, timestamp });

// Runs after a failed test too, so the fake clock can't leak.
afterEach(() => jest.useRealTimers());

test('a row that stays on screen past midnight says "Yesterday"', async () => {
  // Ten minutes before local midnight. Advancing by 15 minutes reaches 00:05 the next day.
  jest.useFakeTimers({ now: new Date('2024-03-09T23:50') });
  await render(<RowTime timestamp={Date.now()} />);
  screen.getByText('11:50 PM');
  await act(() => jest.advanceTimersByTimeAsync(15 * 60_000));
  screen.getByText('Yesterday');
});
