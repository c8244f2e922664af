/*
 * Runs the quib action hook against stubbed API responses and checks what reaches the toast and
 * the frame launcher. The toast, the launcher and the sheet list are module-level mocks shared by
 * all cases, so state left by one case is seen by the next. The first test walks one hook through
 * a success, a refused request and a server error; the second varies the screen and the open
 * sheets while the response stays the same.
 */
import { act } from '@testing-library/react-native';
import { createSheetList } from '@/components/sheets/sheetList';
import { navigationContainer } from '@/routing/navigationActions';
import { makeQuib } from '@/testing/makeQuib';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useExternalQuibActions } from './useExternalQuibActions';

const mockToast = { show: jest.fn(), hideAll: jest.fn() };

jest.mock('@/components/toasts/useRootToast', () => ({ useRootToast: () => mockToast }));

/**
 * The hook and the test use this same list, so a sheet opened in the test is one the hook sees.
 * Jest lets a hoisted mock factory refer to outer variables only if their names start with `mock`.
 */
const mockSheets = createSheetList();
const mockLaunch = jest.fn();
jest.mock('@/components/sheets/BottomSheetHost', () => ({ useSheetList: () => mockSheets }));
jest.mock('@/components/miniApps/olderFrames/launchContext', () => ({
  useLaunchFrame: () => ({ launchFrame: mockLaunch }),
}));

const quibAction = {
  id: '1',
  name: 'Remind me',
  octicon: 'clock',
  action: { postUrl: 'https://remind.test' },
};

test('an action runs once at a time per quib, and its response message is shown', async () => {
  const operation = 'POST /v2/quib-action';
  const refusal = { message: 'Ask again tomorrow', reason: 'frame_application_error' };
  // Kept in a variable because the test replaces the entry between calls to change the next
  // answer.
  const responses: StubResponses = {
    [operation]: { body: { result: { response: { type: 'message', message: 'Noted' } } } },
  };
  const quib = makeQuib();
  const { result, requests } = await renderWithApi(() => useExternalQuibActions({ quib }), responses);

  await act(() => result.current.takeAction(quibAction));
  expect(mockToast.show).toHaveBeenLastCalledWith('Noted', expect.objectContaining({ type: 'quibAction' }));

  // Replaced once the request arrives, so that the test decides when the answer comes.
  let answer = () => {};
  responses[operation] = () =>
    new Promise(resolve => {
      answer = () => resolve({ status: 400, body: { errors: [refusal] } });
    });
  // `void` drops the promise; awaiting it here would hang, as the request is only answered further
  // down.
  await act(async () => void result.current.takeAction(quibAction));
  expect(result.current.isTakingAction).toBe(true);
  await act(() => result.current.takeAction(quibAction));
  // One request from the finished run and one from the pending run; the call made meanwhile sent
  // none.
  expect(requests).toHaveLength(2);
  await act(async () => answer());
  expect(mockToast.show).toHaveBeenLastCalledWith(refusal.message, expect.anything());
  expect(result.current.isTakingAction).toBe(false);

  // Without the `frame_application_error` reason, the server's own message must not reach the
  // user.
  responses[operation] = { status: 500, body: { errors: [{ message: 'stack trace' }] } };
  await act(() => result.current.takeAction(quibAction));
  expect(mockToast.show).toHaveBeenLastCalledWith('Something went wrong', expect.anything());
});

test.each([
  ['opened, also on another screen', 'User', false, 1],
  ['dropped on a screen that pays', 'WalletSend', false, 0],
  ['dropped below an open sheet, such as a payment', 'User', true, 0],
])('a frame is %s', async (_, name, hasSheet, count) => {
  const response = { type: 'frame', frame: {} };
  const { result } = await renderWithApi(() => useExternalQuibActions({ quib: makeQuib() }), {
    'POST /v2/quib-action': { body: { result: { response } } },
  });
  jest.spyOn(navigationContainer, 'getCurrentRoute').mockReturnValue({ key: name, name });
  // `open()` runs first and its id is closed at once, so a sheet that is on its way out must not
  // block a frame.
  mockSheets.change({ type: 'close', id: mockSheets.open() });
  // This sheet stays open in the shared list, so a case that expects a frame can't come after this
  // one.
  if (hasSheet) mockSheets.open();
  mockLaunch.mockClear();
  await act(() => result.current.takeAction(quibAction));
  expect(mockLaunch).toHaveBeenCalledTimes(count);
});
