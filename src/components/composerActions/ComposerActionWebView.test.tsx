import { act } from '@testing-library/react-native';
import type { PageViewProps } from '@/platform/pageViewProps';
import { renderWithApi } from '@/testing/renderWithApi';
import { ComposerActionWebView } from './ComposerActionWebView';

let mockPost = (_data: string) => {};
const mockLaunch = jest.fn(async ({ onCancel }: { onCancel: () => void }) => onCancel);
jest.mock('@/components/miniApps/transactions/FrameTransactionProvider', () => ({
  useFrameTransaction: () => ({ launchTransaction: mockLaunch }),
}));
jest.mock('@/platform/WebViewCache', () => ({}));
jest.mock('@/platform/PageView', () => ({
  PageView: ({ ref, url, onMessage }: PageViewProps) => {
    mockPost = data => onMessage({ url, data });
    require('react').useImperativeHandle(ref, () => ({ reload: () => {}, send: () => {} }));
    return null;
  },
}));

test('whoever refuses what a form asks has a moment to close it before it can ask again', async () => {
  jest.useFakeTimers();
  const formUrl = 'https://form.test/card';
  const ask = async () => {
    const action = { method: 'eth_sendTransaction', chainId: 'eip155:8453', params: { to: '0xab' } };
    const data = { jsonrpc: '2.0', id: 7, method: 'vq_requestWalletAction', params: { action } };
    mockPost(JSON.stringify({ data, origin: 'https://form.test' }));
    await act(() => jest.advanceTimersByTimeAsync(1000));
  };
  const form = (
    <ComposerActionWebView
      formUrl={formUrl}
      title="Card"
      originalQuib={{ text: '', embeds: [] }}
      onLoaded={() => {}}
      onCreateQuib={() => {}}
    />
  );
  const { unmount } = await renderWithApi(
    () => {},
    {},
    () => form,
  );
  await ask();
  expect(mockLaunch).toHaveBeenCalledTimes(1);
  mockLaunch.mock.calls[0]![0].onCancel();
  await ask();
  expect(mockLaunch).toHaveBeenCalledTimes(1);
  await ask();
  expect(mockLaunch).toHaveBeenCalledTimes(3);

  mockLaunch.mock.calls[2]![0].onCancel();
  await ask();
  await unmount();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(mockLaunch).toHaveBeenCalledTimes(3);
  jest.useRealTimers();
});
