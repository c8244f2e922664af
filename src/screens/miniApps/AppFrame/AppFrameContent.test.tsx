/*
 * Drives AppFrameContent through a failed load and a retry, with a mocked WebView that the test
 * makes fail by hand. The header, host and navigation are mocked away, which leaves the splash and
 * the failure view to look at.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactElement, type Ref, useImperativeHandle, useState } from 'react';
import { AppFrameContent } from './AppFrameContent';

type MockProps = { ref: Ref<object>; onError?: () => void; renderError?: () => ReactElement };
/**
 * Shared by the mocked WebView and the test. The mock prefix matters: Jest hoists jest.mock calls
 * and rejects factories that use outside variables named otherwise.
 */
const mockPage = { fail: () => {}, reload: jest.fn() };
const mockReact = { useImperativeHandle, useState };

jest.mock('react-native-webview', () => ({
  WebView: ({ ref, onError, renderError }: MockProps) => {
    const [hasFailed, setHasFailed] = mockReact.useState(false);
    mockReact.useImperativeHandle(ref, () => mockPage);
    // Reassigned on each render, so the test calls the current onError before the failure view is
    // switched on.
    mockPage.fail = () => {
      onError?.();
      setHasFailed(true);
    };
    return hasFailed && renderError?.();
  },
}));
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ bottom: 0 }) }));
jest.mock('@react-navigation/native', () => ({ useIsFocused: () => true, useNavigation: () => ({}) }));
jest.mock('@/api/miniApps/frameDetails', () => ({ useNonSuspenseFrameDetails: () => ({}) }));
jest.mock('./useCloseScreen', () => ({ useCloseScreen: () => () => {} }));
jest.mock('./useHost', () => ({ useHost: () => {} }));
jest.mock('./FrameHeader', () => ({ FrameHeader: () => null }));

test('a page that fails to load says so instead of staying under its splash, and can be retried', async () => {
  await render(<AppFrameContent url="https://app.test" name="App" context={{ type: 'launcher' }} />);
  expect(screen.getByLabelText('Loading the mini app')).toBeTruthy();
  // Wrapped in act so that the state updates have been rendered before the next query.
  await act(() => mockPage.fail());
  expect(screen.queryByLabelText('Loading the mini app')).toBeNull();
  await fireEvent.press(screen.getByLabelText('Retry'));
  expect(mockPage.reload).toHaveBeenCalled();
});
