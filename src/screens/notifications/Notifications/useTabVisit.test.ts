/*
 * Drives useTabVisit through focus and scroll changes and checks which side effects follow, and in
 * what order. The refetch and the mocked resets append their names to one shared log, which each
 * visit empties and returns. Focus, unseen count and push permission come from mocked modules, so
 * a test changes them before it rerenders the hook.
 */
import { useIsFocused } from '@react-navigation/native';
import { renderHook } from '@testing-library/react-native';
import { useTabVisit } from './useTabVisit';

const mockSteps: string[] = [];
const mockUnseen = {
  notificationsCount: 0,
  unseenNotificationTabs: [],
  resetNotificationsCount: () => mockSteps.push('reset'),
  resetNotificationTabUnseenStatus: () => mockSteps.push('seen'),
};
const mockShowPrompt = jest.fn();
/**
 * Granted by default, so the tests on unseen notifications cannot use up the push prompt, which is
 * offered once.
 */
let mockPermission = { granted: true, canAskAgain: true };

// Jest moves these calls above the imports, and lets a factory refer to outer variables whose
// names begin with mock.
jest.mock('@react-navigation/native', () => ({ useIsFocused: jest.fn() }));
jest.mock('@/platform/pushService', () => ({ pushService: { isSupported: true } }));
jest.mock('@/state/Unseen', () => ({ useUnseen: () => ({ ...mockUnseen }) }));
jest.mock('@/state/GlobalPrompts', () => ({
  useGlobalPrompts: () => ({ showGlobalPrompt: mockShowPrompt }),
}));
jest.mock('@/state/PushNotificationPermission', () => ({
  usePushNotificationPermission: () => ({ permission: mockPermission }),
}));

const refetch = async () => mockSteps.push('refetch');

/** Mounts the first tab without focus. The result changes its situation, and returns what that caused. */
const mountTab = async (notificationsCount: number) => {
  mockUnseen.notificationsCount = notificationsCount;
  jest.mocked(useIsFocused).mockReturnValue(false);
  const { rerender } = await renderHook(
    (isScrolledDown: boolean) => useTabVisit({ tab: 'all', isLinkedToUnseen: true, refetch, isScrolledDown }),
    { initialProps: false },
  );
  return async ({ isFocused = true, isScrolledDown = false } = {}) => {
    jest.mocked(useIsFocused).mockReturnValue(isFocused);
    await rerender(isScrolledDown);
    // Emptying the log here limits each result to the steps since the previous visit.
    return mockSteps.splice(0);
  };
};

// The last visit differs from the one before in scroll position alone, which is enough to run the
// refresh.
test('unseen notifications are marked only once their tab has focus and is near its top', async () => {
  const visit = await mountTab(3);
  expect(await visit({ isFocused: false })).toEqual([]);
  expect(await visit()).toEqual(['refetch', 'reset', 'seen']);
  await visit({ isFocused: false, isScrolledDown: true });
  expect(await visit({ isScrolledDown: true })).toEqual([]);
  expect(await visit()).toEqual(['refetch', 'reset', 'seen']);
});

test('a tab with nothing unseen is not refetched, and resets the count on its first focus only', async () => {
  const visit = await mountTab(0);
  expect(await visit()).toEqual(['reset']);
  await visit({ isFocused: false });
  expect(await visit()).toEqual([]);
});

test('the push prompt is offered once, and only if the platform may still ask', async () => {
  const visit = await mountTab(0);
  const visitWith = async (canAskAgain: boolean) => {
    mockPermission = { granted: false, canAskAgain };
    await visit({ isFocused: false });
    await visit();
    return mockShowPrompt.mock.calls.length;
  };
  // These are running totals: the second visit shows the prompt, and the third adds no call.
  expect([await visitWith(false), await visitWith(true), await visitWith(true)]).toEqual([0, 1, 1]);
});
