import { QueryClient, QueryClientProvider, useSuspenseQuery } from '@tanstack/react-query';
import { render, screen, userEvent } from '@testing-library/react-native';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { CurrentSheetContext } from './CurrentSheet';
import { SheetBoundary } from './SheetBoundary';

jest.mock('@/errors/trackError');

const read = jest.fn<Promise<string>, []>();

const phone = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 47, right: 0, bottom: 34, left: 0 },
};

const Content = () => (
  <Text>{useSuspenseQuery({ queryKey: ['channel'], queryFn: read, retry: false }).data}</Text>
);

test('a failed query is contained in its sheet, which can be closed or retried', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  read.mockRejectedValueOnce(new Error('no such channel')).mockResolvedValue('Birds');
  const close = jest.fn();
  await render(
    <QueryClientProvider client={new QueryClient({ defaultOptions: { queries: { gcTime: Infinity } } })}>
      <SafeAreaProvider initialMetrics={phone}>
        <Text>The screen behind</Text>
        <CurrentSheetContext value={{ close, setFollowsKeyboard: () => {} }}>
          <SheetBoundary>
            <Content />
          </SheetBoundary>
        </CurrentSheetContext>
      </SafeAreaProvider>
    </QueryClientProvider>,
  );
  const tryAgain = await screen.findByText('Try again');
  expect(screen.getByText('The screen behind')).toBeTruthy();
  await userEvent.press(screen.getByLabelText('Close'));
  expect(close).toHaveBeenCalledTimes(1);
  await userEvent.press(tryAgain);
  expect(await screen.findByText('Birds')).toBeTruthy();
});
