import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { ThemeProvider } from './ThemeProvider';

jest.mock('./fonts', () => ({
  areFontsSettled: jest.fn(() => true).mockReturnValueOnce(false),
  loadFonts: async () => {},
}));

test('the app renders when the fonts load just after the first render', async () => {
  await render(
    <ThemeProvider>
      <Text>The app</Text>
    </ThemeProvider>,
  );
  expect(await screen.findByText('The app')).toBeTruthy();
});
