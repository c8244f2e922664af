/*
 * Drives FrameTransactionProvider through its hook and checks both the screen and the caller's
 * callbacks, with the sheet, the wallet, the screen's focus and the page report replaced by fakes.
 * setUp renders the provider; ask starts a request, launch also waits for it to settle, and answer
 * supplies the transaction that the request resolves to. Requests are numbered by a counter unless
 * a test names its order, so unnamed ones don't count as repeats of each other. The fake account
 * and screen are shared, mutable objects: once rendered, alter them through change, which notifies
 * the hooks that read them.
 */
import { act, screen, userEvent } from '@testing-library/react-native';
import { type ReactNode, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import type { ResolvedTransaction } from '@/api/records/FrameTransaction';
import { BottomSheetHost } from '@/components/sheets/BottomSheetHost';
import { endAnimations, swipeAway } from '@/testing/fakeSheet';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { isWithWalletApp, noteHandover } from '@/wallet/handToWalletApp';
import { FrameTransactionProvider, useFrameTransaction } from './FrameTransactionProvider';

/**
 * The names start with "mock" because Jest moves the jest.mock calls to the top and lets their
 * factories refer only to outer variables named so.
 */
const mockAccount = { address: '0xa1', walletType: 'brimlark', changed: new Set<() => void>() };
const mockScreen = { isInFront: true };
const mockSend = jest.fn();
/**
 * Resolves at once by default, so only a test that holds the report back has to think about it.
 */
const mockReport = jest.fn(async () => {});
/**
 * Account and focus share one set of listeners. Each hook compares its own snapshot, so a change
 * of focus doesn't by itself re-render a reader of the address.
 */
const subscribe = (listener: () => void) => {
  mockAccount.changed.add(listener);
  return () => mockAccount.changed.delete(listener);
};
const mockHooks = {
  useAddress: () => useSyncExternalStore(subscribe, () => mockAccount.address),
  useIsFocused: () => useSyncExternalStore(subscribe, () => mockScreen.isInFront),
};

jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  // The inner function delays the read of mockHooks until the hook is called. The factory runs
  // during the imports, when that constant has no value yet.
  useIsFocused: () => mockHooks.useIsFocused(),
}));
jest.mock('@/miniapps/bridge/usePageHandle', () => ({ awaitPageReport: () => mockReport() }));
jest.mock('@/components/sheets/Sheet', () => require('@/testing/fakeSheet'));
jest.mock('@/components/prompts/PromptScrollView', () => ({
  PromptScrollView: require('react-native').ScrollView,
}));
jest.mock('@/components/wallet/ConnectedWalletProvider', () => ({
  ConnectedWalletProvider: ({ children }: { children: ReactNode }) => children,
}));
// Stays the same in tests that connect another type of wallet, since it doesn't read mockAccount.
jest.mock('@/wallet/RootConnectedWallet', () => ({ usePreferredWallet: () => ({ type: 'brimlark' }) }));
jest.mock('@/wallet/ConnectedWallet', () => ({
  // The address comes from a subscribing hook, so a switch of account re-renders the wallet's
  // users. The type is a plain read without a subscription, which is why tests set it before they
  // render.
  useConnectedWallet: () => ({
    connected: true,
    wallet: { type: mockAccount.walletType, address: mockHooks.useAddress(), sendTransaction: mockSend },
  }),
}));

/**
 * With initial metrics the provider renders its children at once; otherwise it would wait for a
 * native measurement that a test doesn't deliver.
 */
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

const withoutScan = (to: string): ResolvedTransaction => ({
  transaction: { method: 'eth_sendTransaction', params: { chainId: '8453', to } },
});
/**
 * The address is repeated in the state change, so a text such as "Pay 0x2" tells which answer is
 * on screen.
 */
const paymentTo = (to: string): ResolvedTransaction => ({
  ...withoutScan(to),
  transactionScan: { action: 'NONE', stateChanges: [{ humanReadableDiff: `Pay ${to}` }] },
});

/**
 * With this stub a launch goes on to the request itself; without it "Connect wallet" comes first,
 * as the first test shows.
 */
const acknowledged = {
  'GET /v2/user-preferences': { body: { result: { preferences: { ackFrameTransactionRisks: true } } } },
};

let orders = 0;

// Restores only what setUp leaves alone; the address, the focus and the wallet's replies are reset
// there.
afterEach(() => {
  mockAccount.walletType = 'brimlark';
  AppState.currentState = 'active';
});

const signature: ResolvedTransaction = {
  transaction: {
    method: 'eth_signTypedData_v4',
    chainId: 8453,
    params: { types: {}, primaryType: 'Order', message: {} },
  },
};

/**
 * The reset drops both the replies and the recorded calls of the wallet, so call counts start at
 * zero in each test.
 */
const setUp = async (responses: StubResponses = acknowledged) => {
  mockAccount.address = '0xa1';
  mockScreen.isInFront = true;
  mockSend.mockReset();
  const { result, requests } = await renderWithApi(useFrameTransaction, responses, withProviders);
  const ask = async ({ isFromPage = false, order = `${++orders}` } = {}) => {
    // Each call of resolve adds an entry, and answer settles the latest. When a switch of account
    // makes the provider ask again, the next answer therefore goes to the new question and not to
    // the old one.
    const answers: ((resolved: ResolvedTransaction) => void)[] = [];
    // True means that the frame took the payment. Tests override it with false or "refused" to
    // leave the payment unheard.
    const onTransaction = jest.fn(async (): Promise<boolean | 'refused'> => true);
    const callbacks = { onTransaction, onCancel: jest.fn() };
    const resolve = () => new Promise<ResolvedTransaction>(answer => answers.push(answer));
    let launched: Promise<void> | undefined;
    await act(async () => {
      launched = result.current.launchTransaction({
        order,
        appUrl: 'https://a.test',
        resolve,
        isFromPage,
        ...callbacks,
      });
    });
    const answer = (to: string, resolved = paymentTo(to)) => act(async () => answers.at(-1)?.(resolved));
    // The launch promise travels inside an object, because an async function that returned it
    // directly would wait for it, and a test could no longer go on while a request is pending.
    return { ...callbacks, answer, launched };
  };
  const launch = async (options?: Parameters<typeof ask>[0]) => {
    const asked = await ask(options);
    await act(async () => asked.launched);
    return asked;
  };
  return { ask, launch, requests };
};

/**
 * The new value must be in place before the listeners run, since they read it at once; act then
 * flushes the renders that follow.
 */
const change = (makeChange: () => void) =>
  act(async () => {
    makeChange();
    for (const listener of mockAccount.changed) listener();
  });

const switchAccount = () =>
  change(() => {
    mockAccount.address = '0xb2';
  });

const setInFront = (isInFront: boolean) =>
  change(() => {
    mockScreen.isInFront = isInFront;
  });

test('preferences are read at a launch, and count as not acknowledged when that fails', async () => {
  const { launch, requests } = await setUp({});
  // Rendering the provider alone must not fetch anything; the preferences are requested by the
  // launch below, and without a stub that request fails.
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
  // What is on screen was resolved for the first account, so it can't be confirmed until the
  // second account's answer has arrived.
  expect(screen.getByRole('button', { name: 'Confirm' })).toBeDisabled();

  await answer('0xnew');
  // Held open so that the screen can be checked while the wallet is busy: with no button left,
  // there is nothing to press twice.
  const sent = Promise.withResolvers();
  mockSend.mockReturnValue(sent.promise);
  await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
  expect(screen.queryAllByRole('button')).toEqual([]);
  await act(async () => sent.resolve({ success: true, transactionHash: '0x7' }));
  await screen.findByText('Transaction Sent');
  // Arrays must match in length here too, so this also proves that the wallet was asked only once.
  expect(mockSend.mock.calls).toMatchObject([[{ toAddress: '0xnew' }]]);
  const paid = { transactionHash: '0x7', address: '0xb2', paidAt: expect.any(Number), wasSeen: true };
  expect(onTransaction.mock.calls).toEqual([[paid]]);
});

test("a form's request that the wallet has isn't offered again after a change of account", async () => {
  const { launch } = await setUp();
  const { answer } = await launch({ isFromPage: true });
  await answer('0x1');
  // Never settles, so the request stays with the wallet for the rest of the test.
  mockSend.mockReturnValue(new Promise(() => {}));
  await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
  await switchAccount();
  await answer('0x1');
  expect(screen.getByText('Waiting for your wallet')).toBeTruthy();
  expect(screen.queryAllByRole('button')).toEqual([]);
});

/** Confirms a payment, and closes the sheet before the wallet has answered. */
const orderAndLeave = async (order: string, isFromPage = false) => {
  const { ask, launch } = await setUp();
  // The caller settles this promise when it suits the test. Until mockSend gets another value,
  // later sends would share it too.
  const sent = Promise.withResolvers();
  mockSend.mockReturnValue(sent.promise);
  const first = await launch({ order, isFromPage });
  await first.answer('0x1');
  await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
  await swipeAway();
  await endAnimations();
  return { ask, launch, first, sent };
};

test.each([false, true])(
  'an order that is repeated before the wallet has answered is paid once (by a form: %s)',
  async isForm => {
    const order = 'Beans';
    const { ask, launch, first, sent } = await orderAndLeave(order, isForm);
    // Only asked, not launched, so that the test can go on while the wallet's answer is
    // outstanding. This request joins the first one instead of opening a payment of its own.
    const second = await ask({ order });
    // False says that the frame couldn't be told, which keeps the payment due for the next request
    // with this order.
    second.onTransaction.mockResolvedValue(false);
    expect(second.onTransaction).not.toHaveBeenCalled();
    await act(async () => sent.resolve({ success: true, transactionHash: '0x7' }));
    const paid = [[{ transactionHash: '0x7', address: '0xa1', paidAt: expect.any(Number), wasSeen: isForm }]];
    expect(second.onTransaction.mock.calls).toEqual(paid);
    // A form is told although its sheet was closed. Any other caller that left is not, so its list
    // stays empty and the payment goes to the second request alone.
    expect(first.onTransaction.mock.calls).toEqual(isForm ? paid : []);
    expect([first.onCancel, second.onCancel].flatMap(({ mock }) => mock.calls)).toEqual([]);

    // It couldn't be told.
    const third = await ask({ order });
    expect(third.onTransaction.mock.calls).toEqual(paid);
    // The third request was told and answered true, which settles the order. The same name now
    // starts a new payment, with its own answer on screen.
    const { answer } = await launch({ order });
    await answer('0x2');
    expect(screen.getByText('Pay 0x2')).toBeTruthy();
  },
);

test('a payment that a wallet app may have made is told of until the person declines it there', async () => {
  mockAccount.walletType = 'coinbase';
  const { launch } = await orderAndLeave('Radishes');
  const text = /may already have been made/;
  // Both passes start with the notice. An unknown failure leaves open whether the first payment
  // was made, so the second pass shows it again; only the rejection by the person clears it, as
  // the launch after the loop shows.
  for (const [errorReason, outcome] of [
    ['unknown', 'Failed in your wallet.'],
    ['user_rejected', 'Canceled in your wallet.'],
  ] as const) {
    const again = await launch({ order: 'Radishes' });
    await again.answer('0x1');
    expect(screen.getByText(text)).toBeTruthy();
    mockSend.mockResolvedValue({ success: false, errorReason });
    await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
    await screen.findByText(outcome);
    await swipeAway();
    await endAnimations();
  }

  const next = await launch({ order: 'Radishes' });
  await next.answer('0x1');
  expect(screen.getByText('Pay 0x1')).toBeTruthy();
  expect(screen.queryByText(text)).toBeNull();
});

test("a wallet app's payment stays noted until the frame has heard of it", async () => {
  mockAccount.walletType = 'coinbase';
  // The answer is there before the phone reports that the app is back in front.
  AppState.currentState = 'background';
  const order = 'Turnips';
  const { ask, launch } = await setUp();
  mockSend.mockResolvedValue({ success: true, transactionHash: '0x7' });
  const { answer, onTransaction } = await launch({ order });
  // The frame doesn't take the payment, so the note must outlast both the success message and the
  // closed sheet.
  onTransaction.mockResolvedValue(false);
  await answer('0x1');
  await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
  await screen.findByText('Transaction Sent');
  expect(isWithWalletApp(order)).toBe(true);
  await swipeAway();
  await endAnimations();
  // This request's own callback answers true by default, and that is what removes the note.
  await ask({ order });
  expect(isWithWalletApp(order)).toBe(false);
});

test('whoever left before a payment was sent is told of it before an equal one', async () => {
  const order = 'Lunch';
  const { launch, sent } = await orderAndLeave(order);
  await act(async () => sent.resolve({ success: true, transactionHash: '0x7' }));
  mockSend.mockResolvedValue({ success: true, transactionHash: '0x8' });
  // Each row holds whether the notice is expected and what the frame then answers. The first
  // launch tells of the payment that was left behind, and its own is accepted, so the second shows
  // no notice; the second's is refused, so the third shows one again.
  for (const [isTold, answer] of [
    [true, true],
    [false, 'refused'],
    [true, true],
  ] as const) {
    const next = await launch({ order });
    next.onTransaction.mockResolvedValue(answer);
    await next.answer('0x1');
    expect(screen.queryAllByText(/may already have been made/)).toHaveLength(isTold ? 1 : 0);
    await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
    await screen.findByText('Transaction Sent');
    await swipeAway();
    await endAnimations();
  }
});

test('after a day, an order is a new one, although the frame has never heard of its payment', async () => {
  const { launch } = await setUp();
  mockSend.mockResolvedValue({ success: true, transactionHash: '0x7' });
  const { answer, onTransaction } = await launch({ order: 'Kale' });
  onTransaction.mockResolvedValue(false);
  await answer('0x1');
  await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
  await screen.findByText('Transaction Sent');
  await swipeAway();
  await endAnimations();

  // A day is 24 hours, or 86,400,000 ms; 25 hours make 90,000,000, just past it.
  const tomorrow = Date.now() + 25 * 3_600_000;
  const now = jest.spyOn(Date, 'now').mockReturnValue(tomorrow);
  const next = await launch({ order: 'Kale' });
  // Only the launch has to see the later time, so the real clock is back before the answer and the
  // checks.
  now.mockRestore();
  await next.answer('0x2');
  expect(screen.getByText('Pay 0x2')).toBeTruthy();
});

test('a signature that a frame may have used is told of after a restart', async () => {
  const { launch } = await setUp();
  // The last run of the app reported it, and was closed before the frame answered.
  noteHandover('Chard');
  const { answer } = await launch({ order: 'Chard' });
  // The first argument only feeds the default of the second, which is given here, so it has no
  // effect.
  await answer('', signature);
  expect(screen.getByText(/The same signature may already have been made/)).toBeTruthy();
});

test('a request without a scan goes to the wallet app at once, but not a second time', async () => {
  mockAccount.walletType = 'coinbase';
  const { launch } = await setUp();
  mockSend.mockReturnValue(new Promise(() => {}));
  // The count stays at one in both passes: the first launch sends without a press on Confirm, and
  // the second shows the notice instead of sending again.
  for (const count of [1, 2]) {
    const { answer } = await launch({ order: 'Parsnips' });
    await answer('0x1', withoutScan('0x1'));
    expect(mockSend).toHaveBeenCalledTimes(1);
    if (count === 2) expect(screen.getByText(/may already have been made/)).toBeTruthy();
    await swipeAway();
    await endAnimations();
  }
});

test("a form gets a wallet app's answer once the phone has had time to report the end of its page", async () => {
  mockAccount.walletType = 'coinbase';
  const { launch } = await setUp();
  const report = Promise.withResolvers<void>();
  // Replaces a single call, so tests that run later get the default again, which resolves at once.
  mockReport.mockReturnValueOnce(report.promise);
  mockSend.mockResolvedValue({ success: true, transactionHash: '0x7' });
  const { answer, onTransaction } = await launch({ isFromPage: true });
  await answer('0x1');
  await userEvent.press(screen.getByRole('button', { name: 'Confirm' }));
  // The wallet has answered by now, but the form hears nothing until the page report has settled.
  expect(onTransaction).not.toHaveBeenCalled();
  await act(async () => report.resolve());
  expect(onTransaction).toHaveBeenCalledTimes(1);
});

test('an order whose payment failed or was cancelled in the wallet can be placed again at once', async () => {
  const order = 'Leeks';
  const { ask, launch, sent } = await orderAndLeave(order);
  const second = await ask({ order });
  // The rejection reaches the waiting request as a cancellation, and the order is free again for
  // the launch below.
  await act(async () => sent.resolve({ success: false, errorReason: 'user_rejected' }));
  expect(second.onCancel).toHaveBeenCalledTimes(1);

  const { answer } = await launch({ order });
  await answer('0x2');
  expect(screen.getByText('Pay 0x2')).toBeTruthy();
});

test("a request can't take the place of one on screen, nor can that one's late answer come back", async () => {
  const { launch } = await setUp();
  const first = await launch();
  const second = await launch();
  // The newcomer is turned down at once, while the request on screen stays open and hears nothing.
  expect(second.onCancel).toHaveBeenCalledTimes(1);
  expect(first.onCancel).not.toHaveBeenCalled();
  await swipeAway();
  await endAnimations();
  expect(first.onCancel).toHaveBeenCalledTimes(1);

  const third = await launch();
  await third.answer('0x3');
  // Every request keeps its own resolvers, so this still answers the one whose sheet is gone; it
  // must not replace the third on screen.
  await first.answer('0x1');
  expect(screen.getByText('Pay 0x3')).toBeTruthy();
  expect(screen.queryByText('Pay 0x1')).toBeNull();
});

test('nothing is paid above a screen that covers the page that asks', async () => {
  const { launch } = await setUp();
  const first = await launch({ isFromPage: true });
  await first.answer('0x1');
  expect(screen.getByText('Pay 0x1')).toBeTruthy();
  // Losing the focus closes the sheet and cancels its request.
  await setInFront(false);
  await endAnimations();
  expect(screen.queryByText('Pay 0x1')).toBeNull();
  // Launched while the page is covered, so it is cancelled as well. Bringing the page back revives
  // neither request, and each has heard of its cancellation just once.
  const second = await launch({ isFromPage: true });
  await setInFront(true);
  for (const { onCancel } of [first, second]) expect(onCancel).toHaveBeenCalledTimes(1);
  expect(screen.queryAllByRole('button')).toEqual([]);

  const third = await launch({ isFromPage: true });
  await third.answer('0x3');
  expect(screen.getByText('Pay 0x3')).toBeTruthy();
});
