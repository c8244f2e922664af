/*
 * Tests how a change is followed from both ends: the waiting screen must open once for each change
 * id, and a failed change must mark the cached recovery address record as stale.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { buildRecoveryAddressKey, useRecoveryAddressChange } from '@/api/users/recoveryAddress';
import { renderWithApi } from '@/testing/renderWithApi';
import { useWaitForChange } from './useChangeProgress';

/**
 * Jest hoists the `jest.mock` calls above this line and lets their factories use outer variables
 * whose names begin with `mock`. This one is read only when a navigation runs, by which time it is
 * set.
 */
const mockPush = jest.fn();
jest.mock('@react-navigation/native', () => ({ useIsFocused: () => true }));
jest.mock('@/routing/useNavigateAfterWork', () => ({
  useNavigateAfterWork: () => async (navigate: (actions: object) => void) => navigate({ push: mockPush }),
}));

test('the waiting screen opens once for each change, whether the response or the record names it first', async () => {
  // For `first` the response comes before the record, for `second` after it. Four sightings must
  // give two pushes.
  const { result, rerender } = await renderHook((pendingId?: string) => useWaitForChange(pendingId));
  await act(() => result.current('first'));
  await rerender('first');
  await rerender('second');
  await act(() => result.current('second'));
  expect(mockPush.mock.calls.map(([, params]) => params.recoveryAddressChangeId)).toEqual([
    'first',
    'second',
  ]);
});

test('a failed change makes the record that names it as pending stale', async () => {
  // The promise executor runs at once, so `fail` is already the real resolver when the request is
  // made. It holds the response back until the record has been put in the cache below; otherwise
  // there might be nothing to invalidate.
  let fail = () => {};
  const hasFailed = new Promise<void>(resolve => {
    fail = resolve;
  });
  const { queryClient } = await renderWithApi(
    () => useRecoveryAddressChange({ recoveryAddressChangeId: 'first' }),
    {
      'GET /v2/recovery-address-changes': () =>
        hasFailed.then(() => ({ body: { result: { recoveryAddressChange: { failedAt: 1 } } } })),
    },
  );
  queryClient.setQueryData(buildRecoveryAddressKey(), {
    result: { recoveryAddress: { pendingChangeId: 'first' } },
  });
  await act(async () => fail());
  await waitFor(() => expect(queryClient.getQueryState(buildRecoveryAddressKey())?.isInvalidated).toBe(true));
});
