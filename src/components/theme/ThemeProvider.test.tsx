/*
 * Follows the theme provider through font loading and a change of colour scheme. Font loads are
 * held open and settled by hand, and a memoized consumer records each of its renders.
 */
import { act, render, screen } from '@testing-library/react-native';
import { loadAsync } from 'expo-font';
import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from '@/components/text/Text';
import { trackError } from '@/errors/trackError';
import { ThemeProvider, useTheme } from './ThemeProvider';

jest.mock('@/errors/trackError');
jest.mock('expo-font', () => ({ ...jest.requireActual('expo-font'), loadAsync: jest.fn() }));

/**
 * Read at each render, so a new return value takes effect at the next rerender.
 */
const mockScheme = jest.fn(() => 'light');
jest.mock('react-native/Libraries/Utilities/useColorScheme', () => ({ default: () => mockScheme() }));

const drawn: boolean[] = [];
/**
 * Takes no props, so `memo` skips it when the parent rerenders and only a new context value draws
 * it again.
 */
const Reader = memo(() => {
  drawn.push(useTheme().dark);
  return null;
});

const familyOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style).fontFamily;

test('waits for fonts, tolerates a broken one, and re-renders consumers only when the scheme changes', async () => {
  // Keyed by font family, so that the test can fail one load and complete the others.
  const loadings = new Map<string, { resolve: () => void; reject: (error: Error) => void }>();
  jest
    .mocked(loadAsync)
    .mockImplementation(
      fonts =>
        new Promise((resolve, reject) => loadings.set(Object.keys(fonts)[0] ?? '', { resolve, reject })),
    );

  const draw = () => (
    <ThemeProvider>
      <Reader />
      <Text>plain</Text>
      <Text style={{ fontWeight: '800' }}>heavy</Text>
      <Text style={{ fontWeight: '600' }}>broken</Text>
    </ThemeProvider>
  );
  await render(draw());
  // Children aren't drawn while fonts are pending.
  expect(drawn).toEqual([]);

  await act(async () => {
    for (const [family, { resolve, reject }] of loadings) {
      if (family === 'Inter-SemiBold') reject(new Error('torn file'));
      else resolve();
    }
  });
  expect(trackError).toHaveBeenCalledTimes(1);
  // The 800 text falls to the bold family, and the failed font leaves its text without a family.
  expect([familyOf('plain'), familyOf('heavy'), familyOf('broken')]).toEqual([
    'Inter-Regular',
    'Inter-Bold',
    undefined,
  ]);

  // The same scheme again must not add a render.
  await screen.rerender(draw());
  expect(drawn).toEqual([false]);
  mockScheme.mockReturnValue('dark');
  await screen.rerender(draw());
  expect(drawn).toEqual([false, true]);
});
