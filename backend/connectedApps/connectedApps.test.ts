/*
 * Exercises key approval, key removal, remote sign-ins and the relay over HTTP, with signatures
 * made by the seeded keys. Each test has a backend of its own, so the keys and requests it changes
 * don't affect the next. The helpers from `signInAs` fetch the hash that the backend wants signed
 * and sign it; passing another `signer` gives a well-formed signature by the wrong account.
 */
import { keccak256, toBytes } from 'viem';
import { buildSignInMessage } from '@/api/connectedApps/signInMessage';
import { eventually } from '@/testing/eventually';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { backendClient, signedIn } from '../testing/backendClient';
import { seededZunOf } from '../users/people';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeEach(async () => {
  backend = await startBackend({ registrationTakes: 0 });
});
afterEach(() => backend.close());

/**
 * Deadlines are whole seconds since the epoch, not milliseconds. A negative argument gives one
 * that has passed.
 */
const inSeconds = (seconds: number) => Math.floor(Date.now() / 1_000) + seconds;
/**
 * Undefined means that the call went through.
 */
const reasonOf = async (response: Promise<{ errors?: { reason: string }[] }>) =>
  (await response).errors?.[0]?.reason;

const signInAs = async (username: string) => {
  const { call, send } = await signedIn(backend.url, keyOf(username));
  const request = async (token: string, deadline?: number) =>
    (await call('getSignedKeyRequest', { token, ...(deadline && { deadline }) })).result.signedKeyRequest;
  return {
    call,
    send,
    request,
    // The deadline is part of the signed hash, so the same value goes into the request for the
    // hash and into the consent.
    approval: async (token: string, { signer = username, deadline = inSeconds(600) } = {}) => {
      const hash = (await request(token, deadline)).approveMessageHash!;
      return { token, deadline, signature: await keyOf(signer).sign({ hash }) };
    },
    // The hash is made for the action `remove`, so it differs from the one that approves the same
    // key.
    removal: async (publicKey: string, signer = username) => {
      const deadline = inSeconds(600);
      const { hash } = (await call('getSignerRemoveHash', { publicKey, deadline })).result;
      return { publicKey, deadline, signature: await keyOf(signer).sign({ hash }) };
    },
    offering: async (onchainTransactionType: 'create-onchain-signer' | 'remove-onchain-signers') =>
      (await call('getZintsOffering', { onchainTransactionType })).result.offering!,
  };
};

test('an approval needs the custody signature for that request, in time, and a payment', async () => {
  const { call, approval } = await signInAs('juniper');
  const approve = (consent: Awaited<ReturnType<typeof approval>>, type: 'sponsored' | 'iap' = 'sponsored') =>
    reasonOf(call('approveSignedKeyRequest', { ...consent, paymentMethod: { type } }));

  expect(await approve(await approval('sponsored', { signer: 'pilar' }))).toBe('invalid_signature');
  // Signed correctly, but for the key of `paid`. With the token swapped, the backend builds its
  // hash from the other request's key and the signature no longer fits.
  expect(await approve({ ...(await approval('paid')), token: 'sponsored' })).toBe('invalid_signature');
  expect(await approve(await approval('sponsored', { deadline: inSeconds(-1) }))).toBe(
    'transaction_would_revert',
  );
  // A refused payment leaves the request pending, which is why `paid` can be tried again with
  // `iap`. That fails too, as there is no purchase to redeem.
  expect(await approve(await approval('paid'))).toBe('not_sponsored');
  expect(await approve(await approval('paid'), 'iap')).toBe('payment_required');
  expect(await approve(await approval('sponsored'))).toBeUndefined();
  // The first approval took the request out of `pending`, so a second one fails even with a good
  // signature.
  expect(await approve(await approval('sponsored'))).toBe('transaction_would_revert');
  // Approval gave the request an owner, which hides it from people other than the owner and the
  // app.
  expect((await (await signInAs('pilar')).call('getSignedKeyRequest', { token: 'sponsored' })).status).toBe(
    404,
  );
});

test('a key is added and removed for zints, each charged once', async () => {
  const { call, request, approval, removal, offering } = await signInAs('tove');
  // Hashing is a short way to get 32 bytes in lower-case hex, the form that
  // `createSignedKeyRequest` demands.
  const publicKey = keccak256(toBytes('a new key'));
  const app = await signInAs('sprocket');
  const { token } = (await app.call('createSignedKeyRequest', { key: publicKey })).result.signedKeyRequest;

  const before = await offering('create-onchain-signer');
  const payment = { ...(await approval(token)), zintsOfferingToken: before.offeringToken! };
  const pay = (zintsIdempotencyKey: string) =>
    reasonOf(call('payZintsAndConnectApp', { ...payment, zintsIdempotencyKey }));
  // The repeat with `a` gets the first answer again. `b` counts as a new payment and finds the
  // request already approved.
  expect([await pay('a'), await pay('a'), await pay('b')]).toEqual([
    undefined,
    undefined,
    'transaction_would_revert',
  ]);
  // `completed` is set when the broadcast reports back, which may be after the payment has been
  // answered, so the test polls.
  await eventually(async () => expect((await request(token)).state).toBe('completed'));

  expect(await reasonOf(call('removeSigner', await removal(publicKey, 'pilar')))).toBe('invalid_signature');
  // `payment` carries the signature that approved this key; it must not serve to remove it.
  expect(await reasonOf(call('removeSigner', { ...payment, publicKey }))).toBe('invalid_signature');
  const { result } = await call('payZintsAndDisconnectApp', {
    ...(await removal(publicKey)),
    zintsIdempotencyKey: 'c',
    zintsOfferingToken: (await offering('remove-onchain-signers')).offeringToken!,
  });
  // `result` holds the `keyTransactionId`, so it can be passed on as the input.
  await eventually(async () =>
    expect((await call('getKeyTransaction', result)).result.keyTransaction.completedAt).toBeDefined(),
  );
  // A removed key can still be read and is marked by `deletedAt`.
  expect((await call('getSigner', { publicKey })).result.signer.deletedAt).toBeDefined();
  // One charge for adding and one for removing, 125 zints together. Charging the repeated `a`
  // again would leave a lower balance.
  expect((await offering('create-onchain-signer')).zintsBalance).toBe(before.zintsBalance - 75 - 50);
});

/**
 * The same values as in the seeded `tidepool` channel; the relay test fails if the two drift
 * apart.
 */
const site = { domain: 'tidepool.example', uri: 'https://tidepool.example/login', nonce: 'k3Jx9pQ2mA' };
const juniper = () => ({ address: keyOf('juniper').address, zun: seededZunOf('juniper') });

test('a remote sign-in is private to its account and answered once, with its custody key', async () => {
  const { call } = await signInAs('juniper');
  const message = buildSignInMessage({ ...site, ...juniper() });
  const { token } = (await call('createRemoteSiwvRequest', { message })).result.request;
  const answer = async (signer: string) =>
    reasonOf(
      call('updateRemoteSiwvRequest', { token, signature: await keyOf(signer).signMessage({ message }) }),
    );

  // Requests are kept by account, so another account gets an empty result and no error.
  expect((await (await signInAs('pilar')).call('getRemoteSiwvRequest', { token })).result).toEqual({});
  // Without a token, the newest open request is returned.
  expect((await call('getRemoteSiwvRequest', {})).result.request?.token).toBe(token);
  // A wrong signature leaves the request open for the right one that follows.
  expect([await answer('pilar'), await answer('juniper')]).toEqual(['invalid_signature', undefined]);
  // An `error` needs no signature, so this call gets as far as the check for an earlier answer.
  expect(await reasonOf(call('updateRemoteSiwvRequest', { token, error: 'rejected' }))).toBe(
    'already_answered',
  );
  expect((await call('getRemoteSiwvRequest', {})).result).toEqual({});
});

test('the relay takes only the message of its channel, for the caller’s own account', async () => {
  const { call } = await signInAs('juniper');
  // The changes go in before signing. The signature is therefore valid, and a refusal comes from
  // the content of the message.
  const signIn = async (changes: object) => {
    const message = buildSignInMessage({ ...site, ...juniper(), ...changes });
    const signature = await keyOf('juniper').signMessage({ message });
    return reasonOf(call('signInWithVellomire', { channelToken: 'tidepool', message, signature }));
  };
  // Each case breaks one tie: to the site, to the channel's nonce, and to the account.
  for (const changes of [
    { domain: 'other.example' },
    { nonce: 'anothernonce' },
    { zun: seededZunOf('pilar') },
  ])
    expect(await signIn(changes)).toBe('invalid_message');
  expect(await signIn({})).toBeUndefined();
  // The site reads its channel with the channel token as bearer token.
  const { body } = await backendClient(backend.url, 'tidepool').send('GET', '/_relay/channel');
  expect(body.signIn.zun).toBe(juniper().zun);
});
