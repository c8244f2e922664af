/*
 * Runs the recovery write against a stub backend that accepts a proposal but loses its response,
 * then checks that a second attempt returns the recovery already made.
 */
import { renderWithApi } from '@/testing/renderWithApi';
import { useCreateRecovery } from './recovery';

test('a proposal whose response was lost is found, since its link works only once', async () => {
  const proposal = { result: { recovery: { id: 'r' } } };
  const refusal = { status: 400, body: { errors: [{ reason: 'invalid_confirm_recovery_token' }] } };
  // Set by the POST. From then on the link's hash is refused and the lookup finds the proposal.
  let isUsed = false;
  const { result, requests } = await renderWithApi(useCreateRecovery, {
    'GET /v2/recover-hash': () => (isUsed ? refusal : { body: { result: { hash: '0x1' } } }),
    'POST /v2/recoveries': () => {
      isUsed = true;
      return { status: 504 };
    },
    'GET /v2/recoveries': () => (isUsed ? { body: proposal } : { status: 404 }),
  });
  const propose = () => result.current({ token: 't', address: '0xa', signDigest: async () => '0x2' });
  await expect(propose()).rejects.toThrow();
  expect(await propose()).toEqual(proposal);
  // The second attempt ends with the lookup by address, which is where its answer comes from.
  expect(requests.at(-1)).toBe('GET /v2/recoveries?address=0xa');
});
