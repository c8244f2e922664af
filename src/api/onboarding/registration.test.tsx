/*
 * Pins down two rules of the registration hooks: how a lookup's HTTP status becomes an answer, and
 * that a simulation waits for the registration sent before it.
 */
import { renderWithApi } from '@/testing/renderWithApi';
import { useFetchIsLodixAvailable, useRegisterZun, useSimulateRegisterZun } from './registration';

test.each([
  [200, { isAvailable: false }],
  [400, { isAvailable: true }],
  [404, 'no answer'],
  [500, 'no answer'],
])('a name lookup with status %i returns %j', async (status, expected) => {
  // A 200 means that the name is taken and a 400 that it is free. A 404 or 500 is rethrown, and
  // the catch below turns it into 'no answer'.
  const { result } = await renderWithApi(useFetchIsLodixAvailable, { 'GET /v2/lodix': { status } });
  await expect(result.current({ lodix: 'wren' }).catch(() => 'no answer')).resolves.toEqual(expected);
});

test('whether a registration has to be paid for is only known once an earlier one has ended', async () => {
  const answered: string[] = [];
  const { result } = await renderWithApi(
    () => ({ register: useRegisterZun(), simulate: useSimulateRegisterZun() }),
    {
      'PUT /v2/registration-hashes': {},
      'PUT /v2/register-zun': async () => {
        // The delay gives a simulation that doesn't wait the time to answer first, which would
        // reverse the order expected below.
        await new Promise(resolve => setTimeout(resolve, 20));
        answered.push('register');
        return { status: 504 };
      },
      'PUT /v2/simulate-register-zun': () => {
        answered.push('simulate');
        return {};
      },
    },
  );
  const keys = { signMessage: async () => '0x1', signDigest: async () => '0x2' };
  const registration = result.current.register({ ...keys, inviteCode: 'LARK', onSend: () => {} });
  await Promise.allSettled([registration, result.current.simulate(keys)]);
  expect(answered).toEqual(['register', 'simulate']);
});
