import { act } from '@testing-library/react-native';
import type { TransactionRequest } from '@/miniapps/olderFrames/transactionRun';
import { renderWithApi } from '@/testing/renderWithApi';
import { getChainDefinition } from '@/wallet/chains';
import { usePendingTransactionEdits } from '@/wallet/pendingTransactions';
import { FrameProvider } from './FrameProvider';
import { useFrameButtonPress } from './useFrameButtonPress';

const mockLaunch = jest.fn();
jest.mock('../transactions/FrameTransactionProvider', () => ({
  useFrameTransaction: () => ({ launchTransaction: mockLaunch }),
}));

test('a server that refuses a payment before it is mined hears of it again', async () => {
  const errors = [{ reason: 'frame_application_error', message: 'Not found yet. Try again.' }];
  const { result } = await renderWithApi(
    () => ({ press: useFrameButtonPress(), list: usePendingTransactionEdits() }),
    { 'POST /v2/frame-action': { status: 400, body: { errors } } },
    children => (
      <FrameProvider quibZun={1} quibHash="0x1" firstFrame={{}} firstFrameUrl="https://a.test">
        {children}
      </FrameProvider>
    ),
  );
  const scaffold = { type: 'tx', buttonIndex: 1, content: { target: 'https://a.test/pay' } } as const;
  const button = { index: 1, title: 'Buy', type: 'tx' } as const;
  await act(() =>
    result.current.press.run({ button, scaffold, width: '100%', isComposerActionDeepLink: false }),
  );
  const [{ onTransaction }] = mockLaunch.mock.calls[0] as [TransactionRequest];
  const report = () => act(() => onTransaction({ transactionHash: '0x7', address: '0xa1' }));

  const payment = {
    address: '0xa1',
    chain: getChainDefinition(8453),
    txHash: '0x7',
    nonce: 1,
    request: { to: '0xb2' },
    metadata: { type: 'misc', context: { domain: 'a.test' } },
  } as const;
  await result.current.list.addPendingTransaction(payment);
  expect(await report()).toBe(false);
  // It may have been lost on the way.
  jest.useFakeTimers({ now: Date.now() + 200_000, advanceTimers: true });
  expect(await report()).toBe(true);
  jest.useRealTimers();
  expect(await report()).toBe(false);
  await result.current.list.removePendingTransaction('0x7');
  expect(await report()).toBe(true);
});
