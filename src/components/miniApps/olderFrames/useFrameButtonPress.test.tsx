/*
 * Renders the button hook inside a frame provider with canned API answers and checks what it does
 * when things change before an answer arrives: the screen during a redirect, the account during a
 * payment, or a server that doesn't find a payment yet. The transaction launcher is mocked, so no
 * sheet opens; the tests take the request that the hook passed to it and call its `onTransaction`
 * themselves. The mocks and the signed-in address are shared by the whole module.
 */
import { act } from '@testing-library/react-native';
import type { TransactionRequest } from '@/miniapps/olderFrames/transactionRun';
import { navigationContainer } from '@/routing/navigationActions';
import { renderWithApi } from '@/testing/renderWithApi';
import { FrameProvider } from './FrameProvider';
import { useFrameButtonPress } from './useFrameButtonPress';

const mockLaunch = jest.fn();
jest.mock('../transactions/FrameTransactionProvider', () => ({
  useFrameTransaction: () => ({ launchTransaction: mockLaunch }),
}));

const mockFollow = jest.fn();
jest.mock('@/routing/usePossiblyNavigateOrOpenUrl', () => ({
  usePossiblyNavigateOrOpenUrl: () => mockFollow,
}));

/**
 * `getAddress` reads this when it's called, while `address` stays '0xc1', so a test can switch
 * accounts after the hook has rendered.
 */
let mockSignedIn = '0xc1';
jest.mock('@/account/Wallet', () => ({
  useWallet: () => ({ address: '0xc1', getAddress: () => mockSignedIn }),
}));

const renderPress = (answers: Parameters<typeof renderWithApi>[1], frameUrl = 'https://a.test') =>
  renderWithApi(
    () => useFrameButtonPress(),
    answers,
    children => (
      <FrameProvider quibZun={1} quibHash="0x1" firstFrame={{}} firstFrameUrl={frameUrl}>
        {children}
      </FrameProvider>
    ),
  );

test.each([
  ['followed', 'thread', 1],
  ['dropped if another screen is in front by then', 'profile', 0],
])('a redirect is %s', async (_, screen, count) => {
  const redirectUrl = 'https://a.test/shelf';
  const { result } = await renderPress({ 'POST /v2/frame-redirect': { body: { result: { redirectUrl } } } });
  // The first read of the route gives 'thread' and later ones the screen of the row, as if the
  // user had moved on during the request.
  jest
    .spyOn(navigationContainer, 'getCurrentRoute')
    .mockReturnValue({ key: screen, name: '' })
    .mockReturnValueOnce({ key: 'thread', name: '' });
  // Both rows share this mock and the second expects no call at all, so calls must not carry over.
  mockFollow.mockClear();
  const button = { index: 1, title: 'My shelf', type: 'post_redirect', target: redirectUrl } as const;
  await act(() => result.current.run({ button, width: '100%', isComposerActionDeepLink: false }));
  expect(mockFollow).toHaveBeenCalledTimes(count);
});

const buy = async (...inputs: Parameters<typeof renderPress>) => {
  const { result, requests } = await renderPress(...inputs);
  const scaffold = { type: 'tx', buttonIndex: 1, content: { target: 'https://a.test/pay' } } as const;
  const button = { index: 1, title: 'Buy', type: 'tx' } as const;
  await act(() => result.current.run({ button, scaffold, width: '100%', isComposerActionDeepLink: false }));
  const [request] = mockLaunch.mock.lastCall as [TransactionRequest];
  return { ...request, requests };
};

test('a payment belongs to its frame and account', async () => {
  const { order, onTransaction, requests } = await buy({});
  // A shop's frames may share the address that prepares their payments.
  expect((await buy({}, 'https://a.test/other')).order).not.toBe(order);

  mockSignedIn = '0xc2';
  expect(await act(() => onTransaction({ transactionHash: '0x7', address: '0xa1' }))).toBe(false);
  expect(requests).toEqual([]);
  // The next test shares this variable, and its reports would be dropped for the wrong account.
  mockSignedIn = '0xc1';
});

test('a server that refuses a payment at first hears of it again', async () => {
  const errors = [{ reason: 'frame_application_error', message: 'Not found yet. Try again.' }];
  const { onTransaction } = await buy({ 'POST /v2/frame-action': { status: 400, body: { errors } } });
  const isHeard = (paidAt?: number) =>
    act(() => onTransaction({ transactionHash: '0x7', address: '0xa1', paidAt }));

  // The limit is 180 seconds: payments made 0 and 120 seconds ago are still open, one made 200
  // seconds ago is refused.
  expect(await isHeard(Date.now())).toBe(false);
  expect(await isHeard(Date.now() - 120_000)).toBe(false);
  // It may have been lost on the way.
  expect(await isHeard(Date.now() - 200_000)).toBe('refused');
  // A signature can be checked at once.
  expect(await isHeard()).toBe('refused');
});
