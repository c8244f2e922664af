/*
 * Exercises edits to an account through a running backend: recovery address, verifications and
 * usernames, linked accounts and follows. Each test signs in as seeded people and checks both the
 * refusals and the state left behind. One backend serves all tests, so what a test changes is
 * still there for the next: the lowered follow limit, for instance, is never put back.
 */
import { generatePrivateKey, privateKeyToAccount } from 'viem/accounts';
import { signVerificationClaim } from '@/api/users/verificationClaim';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { backendClient, custodyBearer, signedIn } from '../testing/backendClient';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend({ registrationTakes: 0 });
});
afterAll(() => backend.close());

const signInAs = async (username: string) => {
  const client = await signedIn(backend.url, keyOf(username));
  const { zun } = (await client.call('getUserByUsername', { username })).result.user;
  // `read` fetches the user anew on each call, so a test sees the state after its edits and not
  // the one at sign-in.
  return { ...client, zun, read: async () => (await client.call('getUser', { zun })).result.user };
};

/**
 * Gives undefined for a response without errors, so a call that unexpectedly succeeds fails the
 * comparison.
 */
const reasonOf = async (response: Promise<{ errors?: { reason: string }[] }>) =>
  (await response).errors?.[0]?.reason;

test('a recovery address changes only with a fresh signature of the custody key, and only once', async () => {
  const { call } = await signInAs('juniper');
  // In whole seconds, one hour ahead.
  const deadline = Math.floor(Date.now() / 1_000) + 3_600;
  // Asks for the hash as juniper but can sign it with another person's key, which is how a wrong
  // signer is produced.
  const approve = async (to: string, signer = 'juniper') => {
    const hash = (await call('getRecoveryAddressChangeHash', { to, deadline })).result.approveMessageHash;
    return { to, deadline, signature: await keyOf(signer).sign({ hash }) };
  };
  // The backend accepts a change to the second address but then reports it as failed.
  const [to, failing] = [`0x${'12'.repeat(20)}`, `0x${'dead'.repeat(10)}`];

  expect(await reasonOf(call('updateRecoveryAddress', await approve(to, 'pilar')))).toBe('invalid_signature');
  const approval = await approve(failing);
  // The signature covers the address, so an approval of one address is no good for another.
  expect(await reasonOf(call('updateRecoveryAddress', { ...approval, to }))).toBe('invalid_signature');
  const failed = (await call('updateRecoveryAddress', approval)).result;
  expect(
    (await call('getRecoveryAddressChange', failed)).result.recoveryAddressChange.failedAt,
  ).toBeDefined();
  // The approval is spent although its change failed.
  expect(await reasonOf(call('updateRecoveryAddress', approval))).toBe('invalid_signature');

  await call('updateRecoveryAddress', await approve(to));
  expect((await call('getRecoveryAddress')).result.recoveryAddress.address).toBe(to);
  // This approval is fresh, so the refusal comes from the limit. The failed change had not counted
  // towards it, or the one before would have been refused as well.
  expect(await reasonOf(call('updateRecoveryAddress', await approve(to)))).toBe(
    'recovery_address_change_limit',
  );
});

test('a verification needs the signatures of both the address and the account, and unlocks ENS names', async () => {
  const { call, zun, read } = await signInAs('tove');
  const wallet = privateKeyToAccount(generatePrivateKey());
  const claim = { zun, address: wallet.address, blockHash: `0x${'ab'.repeat(32)}` } as const;
  // `owner` is whose custody key signs the bearer, `signer` is who signs the claim. The claim
  // itself names tove's zun and the wallet's address throughout, so either one can be wrong on its
  // own.
  const verify = async (owner: string, signer: Parameters<typeof signVerificationClaim>[1]) => {
    const { authRequest: payload, bearer: signature } = await custodyBearer(keyOf(owner));
    const token = Buffer.from(JSON.stringify({ payload, signature })).toString('base64url');
    const signedClaim = await signVerificationClaim(claim, signer);
    return backendClient(backend.url, token).call('putVerification', { signedClaim });
  };
  const addName = (name: string) => call('addUserUsername', { username: { name, type: 'ens_l1' } });

  // The wallet's signature is right here, but pilar's bearer can't vouch for tove's zun.
  expect(await reasonOf(verify('pilar', wallet))).toBe('not_your_account');
  // Now the bearer is right, but the claim is signed by a key other than the address it names.
  expect(await reasonOf(verify('tove', keyOf('tove')))).toBe('invalid_signature');
  expect((await addName('ketch.eth')).errors).toMatchObject([{ data: { showConnectAddressLink: true } }]);

  // Sent twice to show that a repeated verification leaves a single entry.
  await verify('tove', wallet);
  await verify('tove', wallet);
  expect((await call('getVerifications', { zun })).result.verifications).toEqual([
    { address: wallet.address.toLowerCase(), protocol: 'ethereum' },
  ]);

  expect(await reasonOf(addName('papermaps.eth'))).toBe('name_taken');
  // Verifying the address is not enough: the name must be added before it can be set.
  expect(await reasonOf(call('setUserUsername', { username: 'ketch.eth' }))).toBe('name_not_owned');
  await addName('ketch.eth');
  await call('setUserUsername', { username: 'ketch.eth' });
  expect((await read()).username).toBe('ketch.eth');
  // Even the way back to the earlier name counts as a change.
  expect(await reasonOf(call('setUserUsername', { username: 'tove' }))).toBe('username_change_limit');
});

test('the X page links an account once and returns to the app; only the owner can unlink it', async () => {
  const [pilar, okon] = [await signInAs('pilar'), await signInAs('okon')];
  const { url } = (await pilar.call('getXAuthLink')).result;
  // The redirect leads to the app's own scheme, which `fetch` can't follow, so it is left alone
  // and its header read.
  const authorize = () => fetch(url, { method: 'POST', redirect: 'manual' });
  expect((await authorize()).headers.get('location')).toBe(
    'vellomire://~/settings/connected-accounts?success=true',
  );
  // The ticket went with the first submission.
  expect((await authorize()).status).toBe(404);

  const { connectedAccountId } = (await pilar.read()).connectedAccounts![0]!;
  expect(await reasonOf(okon.call('removeConnectedAccount', { connectedAccountId }))).toBe('not_found');
  await pilar.call('removeConnectedAccount', { connectedAccountId });
  expect((await pilar.read()).connectedAccounts).toEqual([]);
});

test('follows stop at the limit', async () => {
  const [{ call, send, read }, quill, yuma] = [
    await signInAs('juniper'),
    await signInAs('quill'),
    await signInAs('yuma'),
  ];
  // Leaves room for exactly one more follow.
  await send('POST', '/__test/follow-limit', { limit: (await read()).followingCount! + 1 });
  // The follow that takes the last place succeeds, and its answer already says that no more fit.
  expect((await call('createFollow', { targetZun: quill.zun })).result.userAppContext?.canAddLinks).toBe(
    false,
  );
  expect(await reasonOf(call('createFollow', { targetZun: yuma.zun }))).toBe('follow_limit_reached');
  expect((await call('deleteFollow', { targetZun: quill.zun })).result.userAppContext?.canAddLinks).toBe(
    true,
  );
});
