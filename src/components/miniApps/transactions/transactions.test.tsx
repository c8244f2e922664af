import { act, screen, userEvent } from '@testing-library/react-native';
import { type ReactNode, useSyncExternalStore } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import type { ResolvedTransaction } from '@/api/records/FrameTransaction';
import { BottomSheetHost } from '@/components/sheets/BottomSheetHost';
import { endAnimations, swipeAway } from '@/testing/fakeSheet';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { FrameTransactionProvider, useFrameTransaction } from './FrameTransactionProvider';

const mockAccount = { address: '0xa1', changed: new Set<() => void>() };
const mockSend = jest.fn();
const subscribe = (listener: () => void) => {
  mockAccount.changed.add(listener);
  return () => mockAccount.changed.delete(listener);
};
const useAddress = () => useSyncExternalStore(subscribe, () => mockAccount.address);
const mockHooks = { useAddress };

jest.mock('@/components/sheets/Sheet', () => require('@/testing/fakeSheet'));
jest.mock('@/components/wallet/ConnectedWalletProvider', () => ({
  ConnectedWalletProvider: ({ children }: { children: ReactNode }) => children,
}));
jest.mock('@/wallet/RootConnectedWallet', () => ({ usePreferredWallet: () => ({ type: 'brimlark' }) }));
jest.mock('@/wallet/ConnectedWallet', () => ({
  useConnectedWallet: () => ({
    connected: true,
    wallet: { address: mockHooks.useAddress(), sendTransaction: mockSend },
  }),
}));

const metrics = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, left: 0, right: 0, bottom: 0 },
};
const withProviders = (children: ReactNode) => (
  <SafeAreaProvider initialMetrics={metrics}>
    <BottomSheetHost>
      <FrameTransactionProvider>{children}</FrameTransactionProvider>
    </BottomSheetHost>
  </SafeAreaProvider>
);

const paymentTo = (to: string): ResolvedTransaction => ({
  transaction: { method: 'eth_sendTransaction', params: { chainId: '8453', to } },
  transactionScan: { action: 'NONE', stateChanges: [{ humanReadableDiff: `Pay ${to}` }] },
});

const acknowledged = {
  'GET /v2/user-preferences': { body: { result: { preferences: { ackFrameTransactionRisks: true } } } },
};

const setUp = async (responses: StubResponses = acknowledged) => {
  mockAccount.address = '0xa1';
  mockSend.mockReset();
  const { result, requests } = await renderWithApi(useFrameTransaction, responses, withProviders);
  const launch = async (isFromPage = false) => {
    const answers: ((resolved: ResolvedTransaction) => void)[] = [];
    const callbacks = { onTransaction: jest.fn(), onCancel: jest.fn() };
    const resolve = () => new Promise<ResolvedTransaction>(answer => answers.push(answer));
    let launched: unknown;
    await act(async () => {
      launched = result.current.launchTransaction({
        appUrl: 'https://a.test',
        resolve,
        isFromPage,
        ...callbacks,
      });
    });
    await act(async () => launched);
    return { ...callbacks, answer: (to: string) => act(async () => answers.at(-1)?.(paymentTo(to))) };
  };
  return { launch, requests };
};

const switchAccount = () =>
  act(async () => {
    mockAccount.address = '0xb2';
    for (const listener of mockAccount.changed) listener();
  });

test('preferences are read at a launch, and count as not acknowledged when that fails', async () => {
  const { launch, requests } = await setUp({});
  expect(requests).toEqual([]);
  const { onCancel } = await launch();
  await screen.findByText('Connect wallet');
  await swipeAway();
  await endAnimations();
  expect(onCancel).toHaveBeenCalledTimes(1);
});

test("one account's transaction can't be confirmed for another, nor twice", async () => {
  const { launch } = await setUp();
  const { answer, onTransaction } = await launch();
  await answer('0xold');
  await switchAccount();
  expect(screen.getByRole('button', { name: 'Confirm' })).toBeDisabled();

  await answer('0xnew');
  const confirm = screen.getByRole('button', { name: 'Confirm' });
  const sent = Promise.withResolvers();
  mockSend.mockReturnValue(sent.promise);
  await userEvent.press(confirm);
  await userEvent.press(confirm);
  await act(async () => sent.resolve({ success: true, transactionHash: '0x7' }));
  await screen.findByText('Transaction Sent');
  expect(mockSend.mock.calls).toMatchObject([[{ toAddress: '0xnew' }]]);
  expect(onTransaction.mock.calls).toEqual([[{ transactionHash: '0x7', address: '0xb2' }]]);
});

test("a form's request that the wallet has isn't offered again after a change of account", async () => {
  const { launch } = await setUp();
  const { answer } = await launch(true);
  await answer('0x1');
  mockSend.mockReturnValue(new Promise(() => {}));
  await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
  await switchAccount();
  expect(screen.getByText('Simulating transaction')).toBeTruthy();
  await answer('0x1');
  expect(screen.getByRole('button', { name: 'Confirm' })).toBeDisabled();
});

test("a request can't take the place of one on screen, nor can that one's late answer come back", async () => {
  const { launch } = await setUp();
  const first = await launch();
  const second = await launch();
  expect(second.onCancel).toHaveBeenCalledTimes(1);
  expect(first.onCancel).not.toHaveBeenCalled();
  await swipeAway();
  await endAnimations();
  expect(first.onCancel).toHaveBeenCalledTimes(1);

  const third = await launch();
  await third.answer('0x3');
  await first.answer('0x1');
  expect(screen.getByText('Pay 0x3')).toBeTruthy();
  expect(screen.queryByText('Pay 0x1')).toBeNull();
});
