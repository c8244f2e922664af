/*
 * Plays scripts of taps, movements and pauses to the guard on fake timers and checks whether a
 * press would count at the end. Most of the tests replace the watcher with one they can trigger by
 * hand; the last uses the real `watchTaps` to cover the keyboard as well.
 */
import { Keyboard } from 'react-native';
import { type TapWatcher, tapSource, watchTaps } from '@/platform/watchTaps';
import { createTapGuard, restTime } from './tapGuard';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const setUp = () => {
  let watcher: TapWatcher | undefined;
  // Keeps the watcher that the guard hands over on the first `join`, and drops it when the guard
  // stops watching. `isWatching` relies on this.
  const guard = createTapGuard(next => {
    watcher = next;
    return () => {
      watcher = undefined;
    };
  });
  let looksEnabled = false;
  const leave = guard.join(isOpen => {
    looksEnabled = isOpen;
  });
  // Looks the watcher up at the time of the event, so after the last control has left, events do
  // nothing.
  const happen = (event: keyof TapWatcher) => () => watcher?.[event]();
  return {
    guard,
    leave,
    isWatching: () => !!watcher,
    looksEnabled: () => looksEnabled,
    steps: {
      down: happen('onStart'),
      up: happen('onEnd'),
      scroll: happen('onCancel'),
      return: happen('onReturn'),
      move: guard.restart,
    },
  };
};

type Step = keyof ReturnType<typeof setUp>['steps'] | number;

const rest = restTime;
/**
 * One millisecond short of opening the guard.
 */
const almost = restTime - 1;

/** Each ends at the moment of the press. Numbers are milliseconds. */
test.each<[string, Step[], boolean]>([
  ['a press after a rest counts', [rest, 'down', 90, 'up'], true],
  ['so does one that is reported before the finger is up', [rest, 'down', 90], true],
  ['and a slow one', [rest, 'down', 3000, 'up'], true],
  ['a press soon after the control appeared does not', [almost, 'down', 90, 'up'], false],
  ['nor when it is held until long after', [almost, 'down', 3000, 'up'], false],
  ['the second tap of a slow double tap does not', [rest, 'down', 90, 'up', almost, 'down', 90, 'up'], false],
  ['nor any of a quick series', [300, 'down', 'up', 600, 'down', 'up', 600, 'down', 'up'], false],
  ['a tap elsewhere only starts the time anew', [rest, 'down', 'up', rest, 'down', 'up'], true],
  ['what moved just before the press stops it', [rest * 3, 'move', almost, 'down', 'up'], false],
  ['so does what moves under the finger', [rest, 'down', 'move', 'up'], false],
  ['and a return to the app', [rest, 'return', almost, 'down', 'up'], false],
  ['but not the change of focus that the press itself causes', [rest, 'down', 'return', 'up'], true],
  ['scrolling costs no time', [rest, 'down', 200, 'scroll', 50, 'down', 'up'], true],
  ['but scrolling does not shorten it', [100, 'down', 'scroll', almost, 'down', 'up'], false],
  ['a second finger stops the press', [rest, 'down', 'down', 'up'], false],
  ['a screen reader presses without a tap', [rest], true],
  ['but not sooner', [almost], false],
  ['a tap that became a scroll does not block the next', [rest, 'down', 'scroll', 'down', 'up'], true],
  ['nor does one whose end is never reported', [rest, 'down', 'move', 10 * rest, 'down', 'up'], true],
])('%s', (_, script, counts) => {
  const { guard, steps } = setUp();
  // For the tap whose end is never reported: 'move' closes the guard without starting a wait, as
  // the finger is down. After 5000 of the 7000 ms the guard ends the tap itself, and 700 later it
  // opens, in time for the next 'down'.
  for (const step of script) {
    if (typeof step === 'number') jest.advanceTimersByTime(step);
    else steps[step]();
  }
  // Asked after 'up', as a press is handled after the touch ends. By then the guard is closed
  // again, and only the memory that the tap began while it was open makes the press count.
  expect(guard.accepts()).toBe(counts);
});

test('the control looks enabled exactly when a new press would count, except during one that does', () => {
  const { looksEnabled, steps } = setUp();
  const after = (time: number) => {
    jest.advanceTimersByTime(time);
    return looksEnabled();
  };
  expect([after(almost), after(1)]).toEqual([false, true]);
  steps.down();
  expect(after(2000)).toBe(true);
  steps.up();
  // The first millisecond lets the report that was put off until after the press arrive. The wait
  // runs from 'up', so 1 + 698 is still too soon and one more opens the guard.
  expect([after(1), after(almost - 1), after(1)]).toEqual([false, false, true]);
});

test('listens and waits only while a control is on screen', () => {
  const { guard, leave, isWatching } = setUp();
  const leaveToo = guard.join(() => {});
  leave();
  expect(isWatching()).toBe(true);
  leaveToo();
  // A restart without members must not leave a timer behind, which the timer count below confirms.
  guard.restart();
  expect(isWatching()).toBe(false);
  expect(jest.getTimerCount()).toBe(0);
});

test('typing on does not press what a page uncovers by hiding its keyboard', () => {
  const listeners = new Map<string, () => void>();
  jest.spyOn(Keyboard, 'addListener').mockImplementation((event, listener) => {
    listeners.set(event, listener as () => void);
    return { remove: () => listeners.delete(event) } as never;
  });
  const guard = createTapGuard(watchTaps);
  const leave = guard.join(() => {});
  jest.advanceTimersByTime(rest);
  // Without this event the guard would have been open for 699 ms by the time of the tap, and the
  // press would count. Hiding the keyboard has to start the wait anew.
  listeners.get('keyboardWillHide')?.();
  jest.advanceTimersByTime(almost);
  tapSource.onTouchStart();
  expect(guard.accepts()).toBe(false);
  leave();
  expect(listeners.size).toBe(0);
});
