import { fireEvent, render, screen } from '@testing-library/react-native';
import { setStringAsync } from 'expo-clipboard';
import { CopyIconButton } from './CopyIconButton';

jest.mock('expo-clipboard', () => ({ setStringAsync: jest.fn() }));
jest.useFakeTimers();

test.each([
  [true, 'Copied'],
  [false, 'Copy'],
])('when the clipboard returns %s the button reads %s', async (isAccepted, label) => {
  jest.mocked(setStringAsync).mockResolvedValue(isAccepted);
  await render(<CopyIconButton text="0xabc" size="32" />);
  await fireEvent.press(screen.getByLabelText('Copy'));
  expect(setStringAsync).toHaveBeenLastCalledWith('0xabc');
  expect(screen.getByLabelText(label)).toBeTruthy();
});
