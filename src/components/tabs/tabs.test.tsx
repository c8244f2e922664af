/*
 * Runs the pill navigator inside a real bottom tab navigator, with the native pager replaced by a
 * mock that the tests drive by hand. Presses and swipes go in through helpers; the page changes,
 * the scrolled lists and the calls to the pager are what the tests compare. The last two tests
 * need no navigator: they check lazy mounting and the arithmetic of the pill bar.
 */
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useRef } from 'react';
import { Text } from 'react-native';
import { useScrollToTop } from '@/components/lists/useScrollToTop';
import type { PagerProps } from '@/platform/pagerProps';
import { ControlledPager } from './ControlledPager';
import { getOffsetToReveal } from './FlatListWithScrollIntoView';
import { makePillTab } from './PillTab';
import { TabViewInner } from './TabView';

/**
 * The mocked pager puts its scroll callback here at each render, so a test must render before it
 * swipes. Jest lets a mock factory use this variable because its name starts with `mock`.
 */
const mockPager = { setPage: jest.fn(), scroll: (_position: number) => {} };
jest.mock('@/platform/Pager', () => ({
  Pager: ({ pagerRef, onPageScroll, children }: Required<PagerProps>) => {
    pagerRef.current = mockPager;
    mockPager.scroll = onPageScroll;
    return children;
  },
}));

/**
 * A position is a page index with a fraction: 1.6 is between the second and third pages, closer to
 * the third.
 */
const swipeTo = (position: number) => act(() => mockPager.scroll(position));
const press = (name: string) => fireEvent.press(screen.getByLabelText(name));

beforeEach(() => mockPager.setPage.mockClear());

/**
 * Shared by the tests that render the pills, and emptied in `renderPills`.
 */
const changes: string[] = [];
const scrolled: string[] = [];
const items = ['a', 'b', 'c'].map(key => ({ key, Tab: makePillTab({ name: key }) }));
/**
 * Stands for a page's list: instead of scrolling, it records its name.
 */
const List = ({ name }: { name: string }) => {
  useScrollToTop(useRef({ scrollToOffset: () => scrolled.push(name) }));
  return null;
};
const Pills = () => (
  <TabViewInner.Navigator items={items} onKeyChanged={(key, cause) => changes.push(`${key} ${cause}`)}>
    {items.map(({ key }) => (
      <TabViewInner.Screen key={key} name={key}>
        {() => <List name={key} />}
      </TabViewInner.Screen>
    ))}
  </TabViewInner.Navigator>
);
const Tabs = createBottomTabNavigator();

const renderPills = async () => {
  changes.length = 0;
  scrolled.length = 0;
  // Replaced when the tab bar renders; the object is returned rather than the function, so that
  // callers reach the latest `press`.
  const bottomTab = { press: () => ({ defaultPrevented: false }) };
  await render(
    <NavigationContainer>
      <Tabs.Navigator
        tabBar={({ navigation, state }) => {
          // `canPreventDefault` gives the event a `defaultPrevented`, which tells whether the
          // pills took the press for themselves.
          bottomTab.press = () =>
            navigation.emit({ type: 'tabPress', target: state.routes[0]?.key, canPreventDefault: true });
          return null;
        }}
      >
        <Tabs.Screen name="Holder" component={Pills} options={{ headerShown: false }} />
      </Tabs.Navigator>
    </NavigationContainer>,
  );
  return bottomTab;
};

test('pills and swipes change the page; the pill of the shown page scrolls its list', async () => {
  await renderPills();
  await press('c');
  await press('c');
  // The first press only opens the page; the second one scrolls it.
  expect(scrolled).toEqual(['c']);

  // From c (2), 1.6 is still nearest to c, 1.4 passes to b, 1.6 returns to c, and 2 adds no
  // change.
  for (const position of [1.6, 1.4, 1.6, 2]) await swipeTo(position);
  expect(changes).toEqual(['a nav', 'c tab', 'b swipe', 'c swipe']);
  // Moving the pager during a swipe would take it from under the finger.
  expect(mockPager.setPage.mock.calls).toEqual([[2, false]]);
});

test('the bottom tab first returns to the first page, and only then acts as usual', async () => {
  const bottomTab = await renderPills();
  await press('b');
  await act(() => expect(bottomTab.press().defaultPrevented).toBe(true));
  await act(() => expect(bottomTab.press().defaultPrevented).toBe(false));
  expect(changes).toEqual(['a nav', 'b tab', 'a tab']);
  expect(scrolled).toEqual([]);
});

test('a lazy pager mounts a page when it comes into view, and keeps it', async () => {
  const pager = (index: number) => (
    <ControlledPager lazy index={index} onSwipe={() => {}}>
      {['a', 'b', 'c'].map(key => (
        <Text key={key}>{key}</Text>
      ))}
    </ControlledPager>
  );
  const mounted = () => ['a', 'b', 'c'].filter(key => screen.queryByText(key));
  await render(pager(0));
  await screen.rerender(pager(2));
  // A page that shows by a mere 0.005 doesn't count as in view, so b stays unmounted when the
  // pager settles on c. At 1.9 it does count.
  await swipeTo(1.995);
  expect(mounted()).toEqual(['a', 'c']);
  await swipeTo(1.9);
  expect(mounted()).toEqual(['a', 'b', 'c']);
});

test('the pill bar scrolls a partly hidden pill to the nearer edge', () => {
  // The bar shows 100 to 400. The pill at 60 needs its left edge there, 200 to 280 is in view, and
  // 350 to 430 needs 430 - 300 = 130.
  const offsets = [60, 200, 350].map(x => getOffsetToReveal({ x, width: 80 }, { x: 100, width: 300 }));
  expect(offsets).toEqual([60, undefined, 130]);
});
