/*
 * Tests how the wallet requests of a form page are launched, paced and answered, with the page and
 * the transaction provider replaced by mocks. `ask` plays the page by posting a message; the tests
 * then call the callbacks that `mockLaunch` received, as the wallet flow would.
 */
import { act } from '@testing-library/react-native';
import type { TransactionRequest } from '@/miniapps/olderFrames/transactionRun';
import type { PageViewProps } from '@/platform/pageViewProps';
import { renderWithApi } from '@/testing/renderWithApi';
import { ComposerActionWebView } from './ComposerActionWebView';

let mockPost = (_data: string) => {};
let mockRestart = () => {};
const mockLaunch = jest.fn(async (_request: TransactionRequest) => {});
jest.mock('@/components/miniApps/transactions/FrameTransactionProvider', () => ({
  useFrameTransaction: () => ({ launchTransaction: mockLaunch }),
}));
jest.mock('@/platform/WebViewCache', () => ({}));
jest.mock('@/platform/PageView', () => ({
  PageView: ({ ref, url, onMessage, onRestart }: PageViewProps) => {
    // Taken anew at each render, so the tests reach the component's current handlers.
    mockRestart = () => onRestart?.();
    mockPost = data => onMessage({ url, data });
    // The component drops wallet requests while `page.current` is null, so the mock has to fill
    // the ref. `require` is used because a mock factory may not refer to the imports around it.
    require('react').useImperativeHandle(ref, () => ({ reload: () => {}, send: () => {} }));
    return null;
  },
}));

const ask = async () => {
  const action = { method: 'eth_sendTransaction', chainId: 'eip155:8453', params: { to: '0xab' } };
  const data = { jsonrpc: '2.0', id: 7, method: 'vq_requestWalletAction', params: { action } };
  mockPost(JSON.stringify({ data, origin: 'https://form.test' }));
  await act(() => jest.advanceTimersByTimeAsync(1000));
};

const openForm = () =>
  renderWithApi(
    () => {},
    {},
    () => (
      <ComposerActionWebView
        formUrl="https://form.test/card"
        title="Card"
        originalQuib={{ text: '', embeds: [] }}
        onLoaded={() => {}}
        onCreateQuib={() => {}}
      />
    ),
  );

beforeEach(() => {
  mockLaunch.mockClear();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('whoever refuses what a form asks has a moment to close it before it can ask again', async () => {
  const { unmount } = await openForm();
  await ask();
  expect(mockLaunch).toHaveBeenCalledTimes(1);
  mockLaunch.mock.calls[0]![0].onCancel?.();
  await ask();
  expect(mockLaunch).toHaveBeenCalledTimes(1);
  // The pause is still on one second after the refusal and over after two, so the waiting request
  // and this one both launch: 1 + 2 = 3.
  await ask();
  expect(mockLaunch).toHaveBeenCalledTimes(3);

  mockLaunch.mock.calls[2]![0].onCancel?.();
  await ask();
  // Closed during the pause: the request wakes to an empty page ref and launches nothing.
  await unmount();
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(mockLaunch).toHaveBeenCalledTimes(3);
});

test('a form that the phone has ended meanwhile has not heard of its payment, nor has a closed one', async () => {
  const { unmount } = await openForm();
  await ask();
  // Reports a payment through the latest launch; the answer tells whether the page that asked for
  // it is still there.
  const isHeard = () =>
    mockLaunch.mock.lastCall![0].onTransaction({ transactionHash: '0x7', address: '0xa1' });
  expect(await isHeard()).toBe(true);
  mockRestart();
  expect(await isHeard()).toBe(false);
  // The new page asks again.
  await ask();
  expect(await isHeard()).toBe(true);
  await unmount();
  expect(await isHeard()).toBe(false);
});
