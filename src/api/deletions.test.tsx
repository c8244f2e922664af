/*
 * Checks how deletions and leaving a group treat error responses that can mean the work was done
 * by an earlier attempt. The hooks run against stubbed responses, keyed by operation.
 */
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { useChangeMemberInPlaintextDirectQuibGroup } from './directQuibs/members';
import { useDeleteStarterPack } from './explore/starterPacks';
import { useDeleteQuib } from './quibs/quibActions';
import type { QuibRecord } from './records/QuibRecord';
import type { UserRecord } from './records/UserRecord';
import { useDeleteVerification } from './users/verifications';

const useDeletions = () => {
  const deleteQuib = useDeleteQuib();
  const deletePack = useDeleteStarterPack();
  const deleteVerification = useDeleteVerification();
  const quib = { hash: '0x1', author: { zun: 1 } } as QuibRecord;
  // The keys equal the stubbed operation names, so one test parameter picks both the response and
  // the deletion to call.
  return {
    'DELETE /v2/quibs': () => deleteQuib({ quib }),
    'DELETE /v2/starter-pack': () => deletePack({ zun: 1, id: 'p' }),
    'DELETE /v2/verifications': () =>
      deleteVerification({ zun: 1, signerAddress: '0x2', protocol: 'ethereum' }),
  };
};

test.each(['DELETE /v2/quibs', 'DELETE /v2/starter-pack', 'DELETE /v2/verifications'] as const)(
  '%s succeeds if the record is gone already, as after a lost response',
  async operation => {
    // The `errors` list marks this 404 as the backend's own answer, which counts as success. The
    // bare statuses set below have no body and must reject.
    const responses: StubResponses = { [operation]: { status: 404, body: { errors: [] } } };
    const { result } = await renderWithApi(useDeletions, responses);
    await result.current[operation]();
    // The second comes from a proxy.
    for (const status of [403, 404]) {
      // Changes the object already given to `renderWithApi`, so the same rendered hook meets the
      // new status.
      responses[operation] = { status };
      await expect(result.current[operation]()).rejects.toThrow();
    }
  },
);

test('leaving a group succeeds if an earlier attempt did it, and removing somebody else does not', async () => {
  const { result } = await renderWithApi(useChangeMemberInPlaintextDirectQuibGroup, {
    'POST /v2/direct-quib-group-membership': {
      status: 403,
      body: { errors: [{ reason: 'not_a_member' }] },
    },
  });
  const remove = (zun: number) =>
    result.current({
      conversationId: 'c',
      action: 'remove',
      senderContext: { zun: 1 },
      participants: [{ zun } as UserRecord],
    });
  // The sender is 1, so removing 1 is leaving and the 403 counts as done. For 2 the same response
  // must reject.
  await remove(1);
  await expect(remove(2)).rejects.toThrow();
});
