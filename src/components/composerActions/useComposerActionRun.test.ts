/*
 * Tests that an action's message appears as a toast only while the hook is mounted.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useComposerActionRun } from './useComposerActionRun';

const mockShow = jest.fn();
const mockPost = jest.fn();

jest.mock('@/analytics/useAnalytics', () => ({ useAnalytics: () => ({ trackEvent: () => {} }) }));
jest.mock('@/api/composer/composerActions', () => ({ usePostComposerAction: () => mockPost }));
jest.mock('@/components/toasts/useRootToast', () => ({
  useRootToast: () => ({ hideAll: () => {}, show: mockShow }),
}));

test.each([
  ['shown', false],
  ['dropped once the action was closed', true],
])('the message of an action is %s', async (_, isClosed) => {
  mockShow.mockClear();
  let answer = (_: object) => {};
  // Kept open so that the test can answer after the unmount; a promise that resolved at once could
  // be handled before it.
  mockPost.mockReturnValue(new Promise(resolve => (answer = resolve)));
  const { unmount } = await renderHook(() => useComposerActionRun('https://a.example', { text: '' }));
  if (isClosed) await unmount();
  // Answered in both cases, so the count of 0 comes from the mount check and not from a response
  // that did not arrive.
  await act(async () => answer({ response: { type: 'message', message: 'Hello' } }));
  expect(mockShow).toHaveBeenCalledTimes(isClosed ? 0 : 1);
});
