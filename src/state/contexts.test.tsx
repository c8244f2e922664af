/*
 * Tests small stores of app state in two ways: those with a plain factory are called directly,
 * while those that live in React state are rendered as hooks inside their providers. The hook
 * tests change state within act and then read `current` again, because a value taken earlier
 * belongs to an older render. Each test creates its own store or provider.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { PropsWithChildren } from 'react';
import { Keyboard } from 'react-native';
import { DrawerProvider, useDrawer } from './Drawer';
import { HeaderProvider, useHeader } from './Header';
import { createNavigationHistory } from './NavigationHistory';
import { TimeoutHistoryProvider, useTimeoutHistory } from './TimeoutHistory';
import { createInputRegistry } from './UnfocusInputs';
import { createUserHeights } from './UserHeight';

it('keeps the newest 100 navigation events, newest first, with the time they were recorded', () => {
  const { navigationHistory, trackNavigationEvent } = createNavigationHistory();
  // Records 101 events, one more than is kept, so Screen0 falls out and Screen1 becomes the last.
  for (let step = 0; step <= 100; step += 1) {
    // The spread gets the extra timestamp past TypeScript's check for excess properties; the time
    // of recording must win over it.
    trackNavigationEvent({ type: 'push', name: `Screen${step}`, ...{ timestamp: 1 } });
  }
  expect(navigationHistory).toHaveLength(100);
  expect([navigationHistory[0]?.name, navigationHistory[99]?.name]).toEqual(['Screen100', 'Screen1']);
  expect(navigationHistory[0]?.timestamp).toBeGreaterThan(1);
});

it('remembers the tallest height of each kind of user row', () => {
  const { getUserHeight, setUserHeight } = createUserHeights();
  // The lower height comes second, to show that it doesn't replace 120.
  for (const height of [120, 100]) setUserHeight({ zun: 42, hasAndShowsBio: true }, height);
  expect(getUserHeight({ zun: 42, hasAndShowsBio: true })).toBe(120);
  expect(getUserHeight({ zun: 42, hasAndShowsBio: true, hideFollowsYou: true })).toBeUndefined();
});

it('blurs the fields that are still registered', () => {
  const dismiss = jest.spyOn(Keyboard, 'dismiss').mockImplementation();
  const { addListener, removeListener, unfocusInputs } = createInputRegistry();
  const calls: string[] = [];
  const first = () => calls.push('first');
  const second = () => calls.push('second');
  // `first` is added twice, and removing it once takes away only the earlier entry: first, second,
  // first becomes second, first.
  for (const listener of [first, second, first]) addListener(listener);
  removeListener(first);
  unfocusInputs();
  expect(dismiss).toHaveBeenCalledTimes(1);
  expect(calls).toEqual(['second', 'first']);
});

/**
 * Returns the result object and not its current value, so that callers can follow later renders.
 */
const use = async <Value,>(hook: () => Value, Provider: (props: PropsWithChildren) => React.ReactNode) =>
  (await renderHook(hook, { wrapper: Provider })).result;

it("toggles the drawer's swipe, before and after the drawer mounts", async () => {
  const drawer = await use(useDrawer, DrawerProvider);
  await act(() => drawer.current.setSwipeEnabled(false));
  expect(drawer.current.swipeEnabled).toBe(false);
  const setOptions = jest.fn();
  // No navigation was set for the first toggle, which could therefore only change the state; from
  // here on a toggle must reach setOptions too.
  drawer.current.setNavigation({ setOptions });
  await act(() => drawer.current.setSwipeEnabled(true));
  expect(setOptions).toHaveBeenCalledWith({ swipeEnabled: true });
});

it('replaces the header options of a route as a whole', async () => {
  const header = await use(useHeader, HeaderProvider);
  const onBackPress = () => {};
  await act(() => header.current.setHeaderOptions('Wizard-1', { disableCancel: true }));
  // This call names only onBackPress, so disableCancel must be gone afterwards instead of being
  // merged in.
  await act(() => header.current.setHeaderOptions('Wizard-1', { onBackPress }));
  expect(header.current.getHeaderOptions('Wizard-1')).toEqual({ onBackPress });
  // A route without options yields an empty object, not undefined.
  expect(header.current.getHeaderOptions('Wizard-2')).toEqual({});
});

it('records the URL of a timed-out request without its query', async () => {
  const history = await use(useTimeoutHistory, TimeoutHistoryProvider);
  // A query can carry a token, as here, so it must not end up in the history.
  const requestInfo = { method: 'GET', absoluteUrl: 'https://api.example/v2/recover-hash?token=secret' };
  await act(() => history.current.addTimeout({ requestInfo, timeSinceRequestStart: 10, timedOutAt: 20 }));
  expect(history.current.timeouts).toEqual([
    {
      requestInfo: { method: 'GET', absoluteUrl: 'https://api.example/v2/recover-hash' },
      timeSinceRequestStart: 10,
      timedOutAt: 20,
    },
  ]);
});
