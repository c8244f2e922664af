/*
 * Checks the error classes, the reports built from them and the two debug stores. Errors get fixed
 * stacks so that whole reports can be compared, and the stores are filled one past their limits to
 * show which entry drops out.
 */
import { act, renderHook } from '@testing-library/react-native';
import { DebugLogsProvider, useDebugLogs } from './DebugLogs';
import { ErrorHistoryProvider, useErrorHistory } from './ErrorHistory';
import {
  BookmarkError,
  DuplicateKeyError,
  isVellomireError,
  OnboardingRefreshOnboardingStateError,
  SyncLocationPermissionsError,
  stringifyError,
} from './errors';
import { describeError, type ErrorReport } from './trackError';

/**
 * Overwrites the real stack, which differs by machine, and returns the same error object, so its
 * class is kept.
 */
const withStack = (error: Error, stack: string) => Object.assign(error, { stack });

test('error classes carry a message, a cause and context fields', () => {
  const cause = new TypeError('offline');
  const error = new BookmarkError({ hash: '0x1', error: cause });
  expect(error).toMatchObject({ message: 'Failed to update bookmark for quib', hash: '0x1', error: cause });
  // The TypeError fails the check although it is an error: only classes derived from
  // VellomireError pass.
  expect([error, new SyncLocationPermissionsError(), cause, 'text', undefined].map(isVellomireError)).toEqual(
    [true, true, false, false, false],
  );
  expect(new DuplicateKeyError({ context: 'FollowResults', duplicates: [] }).message).toBe(
    'Duplicate keys encountered: FollowResults',
  );
  expect(new OnboardingRefreshOnboardingStateError({ step: 'contacts_nudge' }).message).toBe(
    'Onboarding error: Failed to refresh onboarding state at contacts_nudge',
  );
});

// Each row holds a name, the value to report and the expected report. App errors name their cause
// in the message, even when it is undefined, while other errors show theirs only in the stack.
test.each<[string, unknown, ErrorReport]>([
  [
    'an app error caused by an error',
    withStack(
      new BookmarkError({ hash: '0x1', error: withStack(new TypeError('offline'), 'inner') }),
      'outer',
    ),
    {
      message: 'Failed to update bookmark for quib (caused by TypeError: offline)',
      stack: 'outer\ncaused by:\ninner',
    },
  ],
  [
    'an app error caused by a string',
    withStack(new BookmarkError({ hash: '0x1', error: 'no address' }), 'outer'),
    { message: 'Failed to update bookmark for quib (caused by no address)', stack: 'outer' },
  ],
  [
    'an app error without a cause',
    withStack(new BookmarkError({ hash: '0x1' }), 'outer'),
    { message: 'Failed to update bookmark for quib (caused by undefined)', stack: 'outer' },
  ],
  ['another error', withStack(new Error('offline'), 'outer'), { message: 'offline', stack: 'outer' }],
  [
    'another error with a cause',
    withStack(new Error('not saved', { cause: withStack(new Error('offline'), 'inner') }), 'outer'),
    { message: 'not saved', stack: 'outer\ncaused by:\ninner' },
  ],
  ['a text', 'something', { message: 'something', stack: '' }],
  ['a record', { code: 4 }, { message: '{"code":4}', stack: '' }],
])('the report of %s', (_, error, report) => {
  expect(describeError(error)).toEqual(report);
});

// The circular object makes JSON.stringify throw, which leads to the fallback in stringifyError;
// the bigint and the symbol go through String instead.
test('any value can be stringified', () => {
  const circular: Record<string, unknown> = {};
  circular.self = circular;
  for (const value of [circular, 1n, Symbol('a'), Object.create(null), undefined, null])
    expect(typeof stringifyError(value)).toBe('string');
});

test('the histories keep the newest entries', async () => {
  const history = await renderHook(useErrorHistory, { wrapper: ErrorHistoryProvider });
  await act(async () => {
    // Adds 0 to 20, which is 21 entries within one act, so 0 drops out and 20 comes first.
    for (let index = 0; index <= 20; index += 1) history.result.current.addError(index);
  });
  expect(history.result.current.errors.map(({ error }) => error)).toEqual(
    Array.from({ length: 20 }, (_, index) => 20 - index),
  );

  // No act is needed from here on, since adding or clearing lines sets no React state.
  const { result } = await renderHook(useDebugLogs, { wrapper: DebugLogsProvider });
  for (let index = 0; index <= 150; index += 1) result.current.addLog(`line ${index}`);
  // Taken before clearLogs, so the length check below also shows that clearing leaves an earlier
  // snapshot intact.
  const lines = result.current.getLogs();
  result.current.clearLogs();
  expect(lines).toHaveLength(150);
  expect([lines[0]?.text, lines[149]?.text]).toEqual(['line 1', 'line 150']);
  expect(result.current.getLogs()).toEqual([]);
});

// Without a wrapper the hooks return the fallback values given to createStateContext, so both
// calls are accepted and both lists stay empty.
test('outside the providers the hooks are no-ops', async () => {
  const { result } = await renderHook(() => ({ ...useErrorHistory(), ...useDebugLogs() }));
  result.current.addError(1);
  result.current.addLog('line');
  expect([result.current.errors, result.current.getLogs()]).toEqual([[], []]);
});
