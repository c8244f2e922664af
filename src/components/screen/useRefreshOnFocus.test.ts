/*
 * Drives the hook through a series of focus states by mocking `useIsFocused`, and notes the number
 * of refreshes after each.
 */
import { useIsFocused } from '@react-navigation/native';
import { renderHook } from '@testing-library/react-native';
import { useRefreshOnFocus } from './useRefreshOnFocus';

jest.mock('@react-navigation/native', () => ({ useIsFocused: jest.fn() }));

test('refreshes once per return, not on the first focus or for a new callback', async () => {
  const refresh = jest.fn();
  // The inline arrow is new on every render, which shows that a changed callback alone triggers
  // nothing.
  const { rerender } = await renderHook(() => useRefreshOnFocus(() => refresh()));
  const counts = [];
  for (const isFocused of [true, true, false, true, true]) {
    jest.mocked(useIsFocused).mockReturnValue(isFocused);
    await rerender(undefined);
    counts.push(refresh.mock.calls.length);
  }
  expect(counts).toEqual([0, 0, 0, 1, 1]);
});
