/*
 * Drives the hook with an action whose promises the tests settle by hand, so presses, renders,
 * releases and results can be put in an exact order. Each started run adds an entry to `calls`,
 * which makes its length the number of times the action really ran.
 */
import { act, renderHook } from '@testing-library/react-native';
import { setErrorReporter } from './trackError';
import { type AsyncActionOptions, useAsyncAction } from './useAsyncAction';

const render = async (initialProps: AsyncActionOptions<string> = {}) => {
  const calls: { resolve: (result: string) => void; reject: (error: Error) => void }[] = [];
  const action = () => new Promise<string>((resolve, reject) => calls.push({ resolve, reject }));
  const view = await renderHook((options: typeof initialProps) => useAsyncAction(action, options), {
    initialProps,
  });
  return {
    ...view,
    calls,
    // The promise of `run` is discarded with void; if act awaited it, it would wait for a result
    // that only `finish` or `fail` can deliver.
    press: () => act(async () => void view.result.current.run()),
    finish: (call: number, result = 'done') => act(async () => calls[call]?.resolve(result)),
    fail: (call: number, error: Error) => act(async () => calls[call]?.reject(error)),
  };
};

test('two presses before a render run the action once; a failure is reported and cleared by the retry', async () => {
  const report = jest.fn();
  // No onError is passed in this test, so the failure goes through the default, trackError, to
  // this reporter.
  setErrorReporter(report);
  const { result, calls, press, finish, fail } = await render();
  const { run } = result.current;
  // Both calls happen before React renders again, so state couldn't stop the second one; the
  // runner's own variable does.
  await act(async () => void [run(), run()]);
  expect([calls.length, result.current.isBusy]).toEqual([1, true]);

  const error = new Error('Refused');
  await fail(0, error);
  expect(result.current).toMatchObject({ isBusy: false, error });
  expect(report).toHaveBeenCalledTimes(1);

  await press();
  expect(result.current).toMatchObject({ isBusy: true, error: undefined, run });
  await finish(1);
  expect(result.current.isBusy).toBe(false);
});

test('a failure after unmount still reaches onError', async () => {
  const onError = jest.fn();
  const { press, fail, unmount } = await render({ onError });
  await press();
  await unmount();
  await fail(0, new Error('Refused'));
  expect(onError).toHaveBeenCalledTimes(1);
});

test('the next run hides the failure of the last one, once', async () => {
  const hide = jest.fn();
  // The function that onError returns is kept by the runner and called when the next run starts.
  const { press, fail, finish } = await render({ onError: () => hide });
  await press();
  await fail(0, new Error('Refused'));
  expect(hide).not.toHaveBeenCalled();
  await press();
  expect(hide).toHaveBeenCalledTimes(1);
  await finish(1);
  await press();
  // The second run succeeded and left nothing to hide, so the third doesn't call it again.
  expect(hide).toHaveBeenCalledTimes(1);
});

test('a recycled row is not busy for its new record, and the earlier run does not end the new one', async () => {
  const { result, rerender, press, finish } = await render({ key: 'a' });
  await press();
  await rerender({ key: 'b' });
  expect(result.current.isBusy).toBe(false);
  await press();
  // Settles the run for 'a', which is no longer the active one, so the run for 'b' stays busy.
  await finish(0);
  expect(result.current.isBusy).toBe(true);
});

test('an action stays busy until released, and an early release never lets it run twice', async () => {
  const { result, calls, press, finish } = await render({ staysBusyIf: outcome => outcome === 'leaving' });
  const release = () => act(async () => result.current.release());
  await press();
  await finish(0, 'leaving');
  await press();
  // The second press was ignored: the first run has returned, but its result keeps it busy.
  expect([calls.length, result.current.isBusy]).toEqual([1, true]);
  await release();
  expect(result.current.isBusy).toBe(false);

  await press();
  // This release comes while the action is still running, so it is only remembered. The next press
  // is ignored, and the run ends as soon as it settles, even though its result would keep it busy.
  await release();
  await press();
  expect([calls.length, result.current.isBusy]).toEqual([2, true]);
  await finish(1, 'leaving');
  expect(result.current.isBusy).toBe(false);
});
