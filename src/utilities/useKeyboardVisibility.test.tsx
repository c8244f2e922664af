/*
 * Renders the hook under fixed insets with a mocked keyboard, then plays show and hide events by
 * calling the listeners that the hook registered. The same keyboard is tried on both platforms.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Keyboard, Platform } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { useKeyboardVisibility } from './useKeyboardVisibility';

const Insets = ({ children }: PropsWithChildren) => (
  <SafeAreaInsetsContext value={{ top: 24, right: 0, bottom: 48, left: 0 }}>{children}</SafeAreaInsetsContext>
);

// Android adds the bottom inset to the reported height: 300 + 48 = 348.
test.each([
  ['ios', 300],
  ['android', 348],
] as const)('on %s, a keyboard with a height of 300 covers %d', async (system, covered) => {
  jest.replaceProperty(Platform, 'OS', system);
  // The hook calls `remove` on what it gets here when it unmounts, so the stub needs one.
  const addListener = jest.spyOn(Keyboard, 'addListener').mockReturnValue({ remove: () => {} } as never);
  const { result } = await renderHook(useKeyboardVisibility, { wrapper: Insets });
  // Looks up the hook's listener for this event among the spy's recorded calls.
  const emit = (event: string) =>
    act(async () =>
      addListener.mock.calls.find(([name]) => name === event)?.[1]({
        endCoordinates: { height: 300 },
      } as never),
    );

  expect(result.current.keyboardHeight).toBe(0);
  await emit('keyboardDidShow');
  expect(result.current.keyboardHeight).toBe(covered);
  await emit('keyboardDidHide');
  expect(result.current.keyboardHeight).toBe(0);
  jest.restoreAllMocks();
});
