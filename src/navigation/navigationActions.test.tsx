/*
 * Tests the navigation methods against the real stacks and tabs, with screens that draw nothing.
 * Before each test a signed-in app is mounted on a fake clock, and a small component beside it
 * hands the current methods and history to the test. Steps then run as presses with enough time
 * between them to pass the debounce, and the result is read from the navigation state. Tests about
 * timing use the lower-level helpers to set the gaps themselves.
 */
import { NavigationContainer, type NavigationState } from '@react-navigation/native';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { buildOnboardingStateKey } from '@/api/onboarding/onboardingState';
import { navigationContainer } from '@/routing/navigationActions';
import { getFocusedStack, getTabs, namesOfRoutes } from '@/routing/navigationState';
import { type NavigationMethods, useNavigationMethods } from '@/routing/useNavigationMethods';
import { useOpenResolution } from '@/routing/useOpenResolution';
import { BottomTabProvider } from '@/state/BottomTab';
import { NavigationHistoryProvider, useNavigationHistory } from '@/state/NavigationHistory';
import { composerActionPromptKey } from '@/storage/promptKeys';
import { RootStack, SignedInStack } from './stacks/RootStack';

/**
 * Jest moves the mock factory below above the imports, and lets it refer to outer variables if
 * their names start with "mock".
 */
const mockScrollToTop = jest.fn();
/**
 * Stands for the list of the QuibQuotes screen: a value means that it is drawn, null that the
 * screen has none.
 */
const mockList: { current: unknown } = { current: undefined };

// One screen with a list, and plain ones.
jest.mock('./getScreen', () => {
  // Required here because the factory runs before the imports of this module are ready for use.
  const { useScrollsToTop } = require('@/routing/scrollToTop');
  const Quotes = () => {
    useScrollsToTop(mockList, mockScrollToTop);
    return null;
  };
  const Plain = () => null;
  return { getScreen: (name: string) => (name === 'QuibQuotes' ? Quotes : Plain) };
});

let methods: NavigationMethods;
let openResolution: ReturnType<typeof useOpenResolution>;
let history: ReturnType<typeof useNavigationHistory>['navigationHistory'];

/**
 * Stands beside the NavigationContainer, not in a screen, so it stays mounted whichever screens
 * open or close. Each render replaces the three variables above.
 */
const Methods = () => {
  methods = useNavigationMethods();
  openResolution = useOpenResolution();
  history = useNavigationHistory().navigationHistory;
  return null;
};

/** The focused tab, the route names in the focused stack, and its top screen's params. */
const where = () => {
  const root = navigationContainer.getRootState() as NavigationState;
  const tabs = getTabs(root);
  const { routes } = getFocusedStack(root);
  // The tab is undefined if the root state holds no tabs, as for a signed-out user.
  return {
    tab: tabs?.routes[tabs.index]?.name,
    stack: routes.map(({ name }) => name).join(' > '),
    params: routes.at(-1)?.params,
  };
};

/**
 * Reads the methods when the step runs, so a step gets those of the latest render.
 */
const move = (run: (current: NavigationMethods) => void) => act(() => run(methods));
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));

/** Runs each step as a separate press. */
const walk = async (...steps: ((current: NavigationMethods) => void)[]) => {
  for (const step of steps) {
    await move(step);
    // Longer than the 500 ms of quiet that a press needs, so no step is dropped.
    await pass(600);
  }
};

// One fake clock for all tests, because the navigation debounce is global.
beforeAll(() => {
  jest.useFakeTimers();
});

const open = async (stack: ReactElement) => {
  // Queries don't fetch by themselves; the user comes from the cache entry set below, before the
  // first render.
  const queryClient = new QueryClient({ defaultOptions: { queries: { enabled: false, gcTime: 0 } } });
  const user = { zun: 7, username: 'ann' };
  queryClient.setQueryData(buildOnboardingStateKey(), { result: { state: { user } } });
  await render(
    <QueryClientProvider client={queryClient}>
      <BottomTabProvider>
        <NavigationHistoryProvider>
          <NavigationContainer ref={navigationContainer}>{stack}</NavigationContainer>
          <Methods />
        </NavigationHistoryProvider>
      </BottomTabProvider>
    </QueryClientProvider>,
  );
  // Also clears the debounce left by the last press of the previous test.
  await pass(1000);
};

beforeEach(() => open(<SignedInStack />));

it('returns to a screen in the stack, or pushes it if absent', async () => {
  await walk(
    ({ push }) => push('User', { zun: 1 }),
    ({ push }) => push('Quib', { quibHash: '0x1' }),
    ({ push }) => push('User', { zun: 2 }),
    ({ push }) => push('Bookmarks'),
  );
  expect(where().stack).toBe('Feed > User > Quib > User > Bookmarks');
  // The nearest Quib is third in the stack, so the two screens above it go. It takes the new
  // params instead of being pushed a second time.
  await walk(({ navigate }) => navigate('Quib', { quibHash: '0x2' }));
  expect(where()).toEqual({ tab: 'HomeTab', stack: 'Feed > User > Quib', params: { quibHash: '0x2' } });
  await walk(
    ({ replace }) => replace('NotFound'),
    ({ pop }) => pop(),
  );
  expect(where().stack).toBe('Feed > User');
  // The newest entry comes first, and a pop has no screen name.
  expect(history.map(({ type, name }) => [type, name]).slice(0, 3)).toEqual([
    ['pop', undefined],
    ['replace', 'NotFound'],
    ['navigate', 'Quib'],
  ]);
});

it("switches to the tab that owns a screen, keeping the tab's first screen beneath it", async () => {
  // This screen is the first of its tab, so nothing is put beneath it.
  await walk(({ navigate }) => navigate('PlaintextDirectQuibs'));
  expect(where()).toMatchObject({ tab: 'DirectQuibsTab', stack: 'PlaintextDirectQuibs' });

  await walk(({ navigate }) => navigate('Feed'));
  await walk(({ push }) => push('NotificationsInGroup', { groupId: 'g', type: 'new-quib', title: 'Quibs' }));
  expect(where()).toMatchObject({ tab: 'NotificationsTab', stack: 'Notifications > NotificationsInGroup' });

  // Here the caller names the tab, and the tab's first screen, Explore, still comes beneath
  // Settings.
  await walk(({ navigateToNestedScreen }) => navigateToNestedScreen('ExploreTab', 'Settings'));
  expect(where()).toMatchObject({ tab: 'ExploreTab', stack: 'Explore > Settings' });
});

it('opens a form that a mini app links to above it, where people see who asks for a payment', async () => {
  const composerAction = { url: 'https://a.example', quib: { text: '' } };
  const form = {
    type: 'prompt',
    key: composerActionPromptKey,
    globalPromptData: { composerAction },
  } as const;
  await walk(({ push }) =>
    push('AppFrame', {
      launchConfig: { type: 'manifest', domain: 'b.example' },
      context: { type: 'launcher' },
    }),
  );
  // Opened from the mini app, the form has to leave AppFrame in the stack beneath it.
  await walk(actions => openResolution(form, actions));
  expect(where()).toMatchObject({ stack: 'Drawer > AppFrame > ComposerAction', params: composerAction });
  // The overlay options in RootStack give this presentation on iOS if an AppFrame lies below the
  // form.
  expect(navigationContainer.getCurrentOptions()).toMatchObject({ presentation: 'fullScreenModal' });
});

it('closes screens that cover the tabs before opening a screen in a tab', async () => {
  // ComposerAction belongs to the root stack, so while it is open the focused stack is the root
  // one, with the tabs inside Drawer.
  const cover = ({ push }: NavigationMethods) =>
    push('ComposerAction', { url: 'https://a.example', quib: { text: '' } });

  await walk(
    ({ navigate }) => navigate('Explore'),
    ({ push }) => push('User', { zun: 1 }),
    cover,
  );
  expect(where().stack).toBe('Drawer > ComposerAction');
  // The form is closed first, then the new User goes on top of the one already in the tab, since
  // push doesn't reuse a screen.
  await walk(({ push }) => push('User', { zun: 2 }));
  expect(where()).toEqual({ tab: 'ExploreTab', stack: 'Explore > User > User', params: { zun: 2 } });

  await walk(cover, ({ pushOrNavigateInActiveTab }) => pushOrNavigateInActiveTab('Bookmarks'));
  expect(where()).toMatchObject({ tab: 'ExploreTab', stack: 'Explore > User > User > Bookmarks' });

  await walk(cover, ({ navigate }) => navigate('Feed'));
  expect(where()).toMatchObject({ tab: 'HomeTab', stack: 'Feed' });
});

it('does nothing for an unreachable screen', async () => {
  const before = history.length;
  // The first three name screens that this signed-in app doesn't offer, and goBack has nothing to
  // go back to from Feed. None of them may leave a history entry.
  await walk(
    ({ navigate }) => navigate('Wallet'),
    ({ push }) => push('Landing'),
    ({ navigateToNestedScreen }) => navigateToNestedScreen('WalletTab', 'Wallet'),
    ({ goBack }) => goBack(),
  );
  expect(where()).toMatchObject({ tab: 'HomeTab', stack: 'Feed' });
  expect(history).toHaveLength(before);
});

it('drops a press that follows another too soon, even a dropped one', async () => {
  // Counted from this push, the pops come at 400, 800 and 1300 ms. The second is dropped although
  // 800 ms have passed since the push, because the dropped press at 400 ms restarted the wait. The
  // third follows 500 ms of quiet and runs.
  await move(({ push }) => push('Bookmarks'));
  await pass(400);
  await move(({ pop }) => pop());
  await pass(400);
  await move(({ pop }) => pop());
  expect(where().stack).toBe('Feed > Bookmarks');
  await pass(500);
  await move(({ pop }) => pop());
  expect(where().stack).toBe('Feed');
});

it('runs the actions of a batch in order, each on the resulting state', async () => {
  await walk(
    ({ push }) => push('Quib', { quibHash: '0x0' }),
    ({ push }) => push('CreateQuib'),
    ({ push }) => push('PreviewQuib', { queuedQuibs: [] }),
    ({ batch }) =>
      batch(actions => {
        // Removes PreviewQuib and CreateQuib, which cover the tabs. The next action has to see
        // that result to add its screen to the tab, above the first Quib. Run as separate presses
        // this close together, the second would be dropped.
        actions.pop(2);
        actions.pushOrNavigateInActiveTab('Quib', { quibHash: '0x1' });
      }),
  );
  expect(where()).toEqual({ tab: 'HomeTab', stack: 'Feed > Quib > Quib', params: { quibHash: '0x1' } });
});

it('keeps sign-up params out of the history', async () => {
  // The signed-in app from beforeEach has to go first, as both trees use the same
  // navigationContainer ref.
  await screen.unmount();
  await open(<RootStack />);
  await walk(({ push }) => push('OnboardingVerifyPhone', { phone: '+12015550123' }));
  expect(where()).toMatchObject({
    stack: 'Landing > OnboardingVerifyPhone',
    params: { phone: '+12015550123' },
  });
  expect(JSON.stringify(history)).not.toContain('+12015550123');
  // The phone number is in the navigation state, as the check above shows, but namesOfRoutes must
  // leave it out.
  const state = namesOfRoutes(navigationContainer.getRootState() as NavigationState);
  expect(JSON.stringify(state)).toContain('OnboardingVerifyPhone');
  expect(JSON.stringify(state)).not.toContain('+12015550123');
});

it('never drops a navigation that follows async work', async () => {
  await move(({ push }) => push('CreateChannel'));
  await pass(150);
  // At 150 ms a plain press would be dropped. This one is held back, so the stack is unchanged at
  // first, and it has run once 500 ms have passed since the push.
  await move(({ afterWork }) => afterWork(({ replace }) => replace('Channel', { channelKey: 'memes' })));
  expect(where().stack).toBe('Feed > CreateChannel');
  await pass(350);
  expect(where().stack).toBe('Feed > Channel');
});

it('pressing the selected tab scrolls its list to the top, or pops to the first screen if there is no list', async () => {
  const pressTab = async (name: RegExp) => {
    await fireEvent.press(screen.getByRole('tab', { name }));
    // Far shorter than the debounce, yet each tab press below takes effect.
    await pass(100);
  };

  await walk(
    ({ push }) => push('Settings'),
    ({ push }) => push('QuibQuotes', { quibHash: '0x1' }),
  );
  mockList.current = 'drawn';
  await pressTab(/Explore/);
  expect(where()).toMatchObject({ tab: 'ExploreTab', stack: 'Explore' });
  // Coming back from another tab just selects this one; scrolling takes a press on a tab that is
  // already selected.
  await pressTab(/Home/);
  expect(mockScrollToTop).not.toHaveBeenCalled();

  await pressTab(/Home/);
  expect(mockScrollToTop).toHaveBeenCalledTimes(1);
  expect(where().stack).toBe('Feed > Settings > QuibQuotes');

  // The screen shows its empty state instead of a list.
  mockList.current = null;
  // The call count stays at 1, and both screens above Feed are popped at once.
  await pressTab(/Home/);
  expect(mockScrollToTop).toHaveBeenCalledTimes(1);
  expect(where().stack).toBe('Feed');
});
