/*
 * Exercises the hook made by `defineWrite` against stubbed responses. `start` builds a write whose
 * callbacks log their names and can be told to throw, so the tests can compare the order of steps,
 * the reported errors and whether the list was invalidated. The remaining cases cover persistence
 * across a restart and a stable function identity.
 */
import { VellomireError } from '@/errors/errors';
import { setErrorReporter } from '@/errors/trackError';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { createQueryClient } from './createQueryClient';
import { persistQueryClient } from './PersistedCacheProvider';
import { defineWrite, endpoint } from './write';

const staleKey = ['list'];

const start = async (responses: StubResponses, brokenStep?: string) => {
  const steps: string[] = [];
  const reports: string[] = [];
  setErrorReporter(({ message }) => reports.push(message));
  const step = (name: string) => {
    // Logged before the throw, so a broken step still shows up in `steps`.
    steps.push(name);
    if (name === brokenStep) throw new Error(name);
  };
  const useWrite = defineWrite({
    optimistic: () => {
      step('optimistic');
      return [() => step('first undo'), () => step('second undo')];
    },
    call: endpoint('createFollow'),
    onSuccess: () => step('onSuccess'),
    invalidates: () => {
      step('invalidates');
      return [staleKey];
    },
    error: (error, { targetZun }) => new VellomireError('Not followed', { error, targetZun }),
  });
  const { result, queryClient, rerender } = await renderWithApi(useWrite, responses);
  // Invalidation only marks entries that exist, and setting data leaves the entry not invalidated,
  // so `isStale` starts as false.
  queryClient.setQueryData(staleKey, []);
  const isStale = () => queryClient.getQueryState(staleKey)?.isInvalidated;
  return { result, rerender, steps, reports, isStale, queryClient };
};

test.each([undefined, 'optimistic', 'onSuccess', 'invalidates'])(
  'an accepted write resolves and is not undone (broken step: %s)',
  async brokenStep => {
    const body = { result: { success: true } };
    const { result, steps, reports, isStale } = await start({ 'PUT /v2/follows': { body } }, brokenStep);
    await expect(result.current({ targetZun: 2 })).resolves.toEqual(body);
    expect(steps).toEqual(['optimistic', 'onSuccess', 'invalidates']);
    expect(reports).toEqual(brokenStep ? [brokenStep] : []);
    // When `invalidates` itself throws, it returns no keys, so the list stays unmarked. Failures
    // in the other steps must not prevent the invalidation.
    expect(isStale()).toBe(brokenStep !== 'invalidates');
  },
);

test('a failed write runs every undo, even after a broken one, and rejects with its own error', async () => {
  const { result, steps, reports, isStale } = await start(
    { 'PUT /v2/follows': { status: 400 } },
    'first undo',
  );
  await expect(result.current({ targetZun: 2 })).rejects.toMatchObject({
    targetZun: 2,
    error: { status: 400 },
  });
  expect(steps).toEqual(['optimistic', 'first undo', 'second undo']);
  expect(reports).toEqual(['first undo']);
  expect(isStale()).toBe(false);
});

test('a restart right after a write takes nothing that it changed for fresh', async () => {
  const { result, queryClient } = await start({ 'PUT /v2/follows': {} });
  const { restored, flush } = persistQueryClient(queryClient);
  await restored;
  // Stored as not invalidated by the flush below, so the flag expected at the end can only come
  // from a later write.
  queryClient.setQueryData(staleKey, ['old']);
  await flush();

  jest.useFakeTimers();
  await result.current({ targetZun: 2 });
  // Far shorter than the 2000 ms pause before a scheduled write in `createPersistedCopy`, so the
  // invalidation has to reach storage without that wait.
  await jest.advanceTimersByTimeAsync(100);
  jest.useRealTimers();
  // Plays the restarted app: it has an empty cache and learns of the list only from storage.
  const next = createQueryClient();
  await persistQueryClient(next).restored;
  expect(next.getQueryState(staleKey)).toMatchObject({ data: ['old'], isInvalidated: true });
});

test('the function is stable across renders', async () => {
  const { result, rerender } = await start({});
  const first = result.current;
  await rerender(undefined);
  expect(result.current).toBe(first);
});
