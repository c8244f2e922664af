/*
 * Mounts the recovery address query together with its update and checks that a rejected update
 * still leads to a refetch that reveals the pending change.
 */
import { act, waitFor } from '@testing-library/react-native';
import { renderWithApi } from '@/testing/renderWithApi';
import { useRecoveryAddress, useUpdateRecoveryAddress } from './recoveryAddress';

test.each([
  ['a lost response', { status: 504 }],
  ['a response without an id', {}],
])('after %s, the record shows whether the change is pending', async (_, response) => {
  // The stub backend's state. The GET reads it on each call, so what the PUT changes shows in the
  // next refetch.
  const recoveryAddress: { canChange: boolean; pendingChangeId?: string } = { canChange: true };
  const { result } = await renderWithApi(
    () => ({ record: useRecoveryAddress().data.result.recoveryAddress, update: useUpdateRecoveryAddress() }),
    {
      'GET /v2/recovery-address': () => ({ body: { result: { recoveryAddress } } }),
      'GET /v2/recovery-address-change-hash': { body: { result: { approveMessageHash: '0x1' } } },
      'PUT /v2/recovery-address': () => {
        // Stored before the response is returned, so the change exists although the caller sees a
        // failure.
        recoveryAddress.pendingChangeId = 'c1';
        return response;
      },
    },
  );
  // The query suspends at first, so there is no result until the record has loaded.
  await waitFor(() => expect(result.current?.record).toEqual({ canChange: true }));
  await act(() =>
    expect(result.current.update({ to: '0x2', signDigest: async () => '0x3' })).rejects.toThrow(),
  );
  await waitFor(() => expect(result.current.record.pendingChangeId).toBe('c1'));
});
