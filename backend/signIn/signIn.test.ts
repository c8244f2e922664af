/*
 * Exercises tokens, custody bearers and recovery over HTTP against running backends. The first two
 * tests share one backend. The recovery test starts its own, because it reads the log for the link
 * and moves the seeded account to another key, which would disturb other tests.
 */
import { generatePrivateKey, privateKeyToAccount } from 'viem/accounts';
import { startBackend } from '../startBackend';
import { backendClient, custodyBearer, seededKey, signedIn } from '../testing/backendClient';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend({ reviewTakes: 0 });
});
afterAll(() => backend.close());

test('the seeded key signs in, and its token is valid until deleted', async () => {
  const client = await signedIn(backend.url);
  const { result } = await client.call('getOnboardingState');
  expect(result.state).toMatchObject({ hasCompletedRegistration: true, user: { username: 'juniper' } });

  await client.call('deleteAuthToken');
  const after = await client.call('getOnboardingState');
  expect(after).toMatchObject({ status: 401, errors: [{ reason: 'invalid_auth_token' }] });
});

test('a custody bearer is valid only for its own payload and lifetime', async () => {
  const good = await custodyBearer(seededKey);
  // One bearer was issued 400 seconds ago and the other is dated two minutes ahead; both have to
  // be refused.
  const old = await custodyBearer(seededKey, { issuedAt: Date.now() - 400_000 });
  const early = await custodyBearer(seededKey, { issuedAt: Date.now() + 120_000 });
  const ask = (bearer: string, authRequest: typeof good.authRequest) =>
    backendClient(backend.url, bearer).call('getOnboardingStateAndAuthToken', { authRequest });

  expect((await ask(old.bearer, old.authRequest)).status).toBe(401);
  expect((await ask(early.bearer, early.authRequest)).status).toBe(401);
  expect((await ask('', good.authRequest)).status).toBe(401);
  // With a different payload, the signature recovers to an unknown address.
  const stretched = { ...good.authRequest, expiresAt: good.authRequest.expiresAt + 1 };
  // The request succeeds, but for an address without a person, hence no `user` instead of a 401.
  expect((await ask(good.bearer, stretched)).result.state.user).toBeUndefined();
});

test('an account recovered by e-mail moves to its new key', async () => {
  const log: string[] = [];
  const own = await startBackend({ reviewTakes: 0, log: line => log.push(line) });
  const nobody = backendClient(own.url);
  // Signed in before the move, so that the last check can use a session of the old key.
  const before = await signedIn(own.url);
  const newKey = privateKeyToAccount(generatePrivateKey());
  // In seconds, as `createRecovery` expects: now plus 28 days.
  const deadline = Math.floor(Date.now() / 1_000) + 2_419_200;

  await nobody.call('initiateRecovery', { email: 'nobody@mail.example' });
  // The response is the same for an unknown e-mail, so the empty log is what shows that no link
  // was made.
  expect(log).toEqual([]);
  await nobody.call('initiateRecovery', { email: 'juniper@mail.example' });
  // The match stops at `&`, before the `email` parameter. A UUID has no characters that the query
  // string would escape.
  const token = /token=([^&]+)/.exec(log[0]!)![1]!;

  const input = { token, address: newKey.address, deadline };
  const { result } = await nobody.call('getRecoverHash', input);
  const { hash } = result as { hash: `0x${string}` };
  // The old key signs the right hash but isn't the proposed address. The refusal leaves the link
  // usable, so the next call can send the same token.
  const stolen = await nobody.call('createRecovery', { ...input, signature: await seededKey.sign({ hash }) });
  expect(stolen.errors[0]?.reason).toBe('invalid_signature');
  const proposed = await nobody.call('createRecovery', { ...input, signature: await newKey.sign({ hash }) });
  const { recovery } = proposed.result as { recovery: { id: string } };
  // The accepted proposal has used up the link.
  const again = await nobody.call('getRecoverHash', input);
  expect(again.errors[0]?.reason).toBe('invalid_confirm_recovery_token');

  // With `reviewTakes: 0` this first lookup, by address, already completes the move; the next one,
  // by id, reads the stored time.
  expect((await nobody.call('getRecovery', { address: newKey.address })).result).toMatchObject({ recovery });
  const reviewed = await nobody.call('getRecovery', { id: recovery.id });
  expect(reviewed.result).toMatchObject({ recovery: { completedAt: expect.any(Number) } });
  const { result: moved } = await (await signedIn(own.url, newKey)).call('getOnboardingState');
  expect(moved.state.user?.username).toBe('juniper');
  // The old session is refused and told which address the account has now.
  expect((await before.call('getOnboardingState')).errors[0]).toMatchObject({
    reason: 'address_potentially_obsolete',
    data: { custodyAddress: newKey.address.toLowerCase() },
  });
  await own.close();
});
