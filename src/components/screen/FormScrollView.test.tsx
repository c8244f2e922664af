/*
 * Checks when the form turns keyboard tracking on and off, by faking the focus and the platform
 * and watching the calls to setEnabled. Each case renders the form focused, then rerenders it
 * unfocused; iOS keeps tracking and Android stops.
 */
import { useIsFocused } from '@react-navigation/native';
import { render } from '@testing-library/react-native';
import { Platform } from 'react-native';
import { useKeyboardController } from 'react-native-keyboard-controller';
import { FormScrollView } from './FormScrollView';

jest.mock('@react-navigation/native', () => ({ useIsFocused: jest.fn() }));
jest.mock('react-native-keyboard-controller', () => require('react-native-keyboard-controller/jest'));

test.each([
  // The keyboard hides after the screen has lost the focus, which the form must still learn.
  { system: 'ios' as const, isTrackedAfterwards: true },
  { system: 'android' as const, isTrackedAfterwards: false },
])('on $system, the keyboard is tracked while the form is on the focused screen', async wanted => {
  jest.replaceProperty(Platform, 'OS', wanted.system);
  const setEnabled = jest.fn();
  jest.mocked(useKeyboardController).mockReturnValue({ setEnabled, enabled: false });

  jest.mocked(useIsFocused).mockReturnValue(true);
  const { rerender } = await render(<FormScrollView />);
  // Compares only the last call, so the number of earlier ones doesn't matter.
  expect(setEnabled).toHaveBeenLastCalledWith(true);

  // The mock's new value takes effect only when the rerender below calls the hook again.
  jest.mocked(useIsFocused).mockReturnValue(false);
  await rerender(<FormScrollView />);
  expect(setEnabled).toHaveBeenLastCalledWith(wanted.isTrackedAfterwards);
});
