/*
 * Covers several small helpers together: version order, text splicing, record merging, three hooks
 * and the guard against overlapping actions. The hook tests run on fake timers, so they can step
 * to the exact millisecond at which something should happen.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useDebouncedValue, useInterval, useWasEverTrue } from './hooks';
import { oneAtATime } from './oneAtATime';
import { mergeExceptArrays } from './records';
import { splice } from './text';
import { compareVersions } from './versions';

// A component that is missing or not a number counts as 0, so 2.1 equals 2.1.0 and x.1 equals 0.1.
test.each([
  ['1.10.0', '1.9.9', 1],
  ['1.9.9', '1.10.0', -1],
  ['2.1', '2.1.0', 0],
  ['2', '2.0.1', -1],
  ['x.1', '0.1', 0],
])('%s against %s', (first, second, order) => {
  expect(compareVersions(first, second)).toBe(order);
});

test('texts and records', () => {
  expect(splice('hello @ad and more', 6, 9, '@ada')).toBe('hello @ada and more');
  // Nested records merge, so `b` survives, but the array in `c` is replaced whole. The undefined
  // `d` is ignored, while the null `e` is written.
  expect(
    mergeExceptArrays({ a: { b: 1, c: [1, 2] }, d: 1 }, { a: { c: [3] }, d: undefined, e: null }),
  ).toEqual({ a: { b: 1, c: [3] }, d: 1, e: null });
});

describe('hooks', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  test('a debounced value updates after the delay', async () => {
    const { result, rerender } = await renderHook(useDebouncedValue<string>, {
      initialProps: { value: 'a' },
    });
    expect(result.current).toBe('a');
    await rerender({ value: 'ab' });
    await act(async () => jest.advanceTimersByTime(200));
    // A new value after 200 ms cancels the pending timer and starts a full wait of 300 ms. So 'a'
    // still stands 299 ms later, and 'ab' is never returned.
    await rerender({ value: 'abc' });
    await act(async () => jest.advanceTimersByTime(299));
    expect(result.current).toBe('a');
    await act(async () => jest.advanceTimersByTime(1));
    expect(result.current).toBe('abc');
  });

  test('an interval stops when its callback is removed', async () => {
    const callback = jest.fn();
    const { rerender } = await renderHook(
      ({ isOn }: { isOn: boolean }) => useInterval(isOn ? callback : undefined, 100),
      { initialProps: { isOn: true } },
    );
    // Ticks fall at 100 and 200 ms; the next would come at 300.
    jest.advanceTimersByTime(250);
    expect(callback).toHaveBeenCalledTimes(2);
    await rerender({ isOn: false });
    jest.advanceTimersByTime(500);
    expect(callback).toHaveBeenCalledTimes(2);
  });

  test('what was true once stays true', async () => {
    const { result, rerender } = await renderHook(useWasEverTrue, { initialProps: false });
    expect(result.current).toBe(false);
    await rerender(true);
    await rerender(false);
    expect(result.current).toBe(true);
  });
});

test('actions on one key never overlap, and a failure releases the key', async () => {
  const change = oneAtATime();
  const done: string[] = [];
  const note = (name: string) => async () => void done.push(name);
  // Not awaited yet: the key must still be busy when the next call is made. The expectation is
  // attached at once, so the rejection doesn't go unhandled in the meantime.
  const failure = expect(change('a', () => Promise.reject(new Error('refused')))).rejects.toThrow('refused');
  await change('a', note('too early'));
  await change('b', note('other thing'));
  await failure;
  await change('a', note('after'));
  expect(done).toEqual(['other thing', 'after']);
});
