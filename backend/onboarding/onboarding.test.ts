/*
 * Drives a real backend over HTTP through sign-up, refused sign-ups and picture uploads. One
 * server is started for the whole file and its log lines are collected in memory, which is how the
 * tests get at the confirmation links and phone codes. The tests build their people with a fresh
 * random key, so they share the server but not an account. The main test is one long sequence in
 * which later steps rely on the state left by earlier ones.
 */
import { generatePrivateKey, privateKeyToAccount } from 'viem/accounts';
import { usernameProofTypedData } from '@/api/client/custodyForms';
import { startBackend } from '../startBackend';
import { backendClient, custodyBearer, signedIn } from '../testing/backendClient';

const log: string[] = [];
/**
 * Looks at the newest log line alone, so call it right after the request that logs the link or
 * code. If the pattern doesn't match, the index on null throws and the test fails there.
 */
const lastMatch = (pattern: RegExp) => pattern.exec(log.at(-1) ?? '')![1]!;

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend({ registrationTakes: 0, log: line => log.push(line) });
});
afterAll(() => backend.close());

/**
 * Gives a person two ways in: custody calls carry a bearer made from the key and pass authRequest
 * in the input as well, while client is a signed-in session for that same key.
 */
const newcomer = async () => {
  const key = privateKeyToAccount(generatePrivateKey());
  const { authRequest, bearer } = await custodyBearer(key);
  return {
    key,
    authRequest,
    custody: backendClient(backend.url, bearer),
    client: await signedIn(backend.url, key),
  };
};

/**
 * Asks the server afresh on each call, so an assertion sees the effect of the step just before it.
 */
const stateOf = async ({ client }: Awaited<ReturnType<typeof newcomer>>) =>
  (await client.call('getOnboardingState')).result.state;

// The order matters: e-mail, phone, registration, then username. The state is read between steps
// to show that a step changes what the next one depends on.
test('a new key can sign up and load a home feed', async () => {
  const person = await newcomer();
  const { key, authRequest, custody, client } = person;
  expect(await stateOf(person)).toMatchObject({ hasOnboarding: false, needsPhone: true });

  await custody.call('createOnboarding', { authRequest, email: 'new@mail.example' });
  expect(await stateOf(person)).toMatchObject({ hasOnboarding: true, hasConfirmedEmail: false });
  // Opening the logged link is what confirms the address; nothing in the response needs checking
  // because the next state request shows the result.
  await fetch(lastMatch(/(http\S+)/));
  expect(await stateOf(person)).toMatchObject({ hasConfirmedEmail: true });

  const phone = '+4600000000';
  await custody.call('startPhoneVerification', { authRequest, phone });
  // Taken before the wrong attempt, so that nothing logged by that attempt can displace it. The
  // same code must still work afterwards.
  const code = lastMatch(/(\d{6})$/);
  const wrong = await custody.call('completePhoneVerification', { authRequest, phone, code: 'wrong' });
  expect(wrong.errors[0]?.reason).toBe('invalid_verification_code');
  await custody.call('completePhoneVerification', { authRequest, phone, code });

  // In whole seconds, one hour ahead. The server derives the hashes from this number, so the same
  // value has to be sent again when registering.
  const deadline = Math.floor(Date.now() / 1_000) + 3_600;
  const { result: hashes } = await custody.call('generateRegistrationHashes', { authRequest, deadline });
  const signatures = {
    signerSignature: await key.sign({ hash: hashes.signerHash }),
    registerSignature: await key.sign({ hash: hashes.registerHash }),
  };
  // Both signatures come from the right key but cover the other hash, so a check of the signer
  // alone would not tell them apart from a good pair.
  const swapped = {
    signerSignature: signatures.registerSignature,
    registerSignature: signatures.signerSignature,
  };
  // The second case keeps good signatures and moves the deadline by one second, which no longer
  // fits the hashes that were signed.
  const refusals = [
    { ...swapped, deadline },
    { ...signatures, deadline: deadline + 1 },
  ];
  // These run before the successful registration, because afterwards a refusal could simply mean
  // that the account already has a zun.
  for (const refused of refusals) {
    expect((await custody.call('registerZun', { authRequest, ...refused })).status).toBe(400);
  }
  await custody.call('registerZun', { authRequest, ...signatures, deadline });
  // Until a name is chosen, the display name is an exclamation mark and the zun: zun 12 would show
  // as !12.
  const { user } = await stateOf(person);
  expect(user?.displayName).toBe(`!${user?.zun}`);
  const twice = await custody.call('registerZun', { authRequest, ...signatures, deadline });
  expect(twice.errors[0]?.reason).toBe('zun_already_registered');

  // The owner in the proof is whoever signs it, so a proof from a stranger's key is consistent in
  // itself and has to be refused for not belonging to this account.
  const claim = async (name: string, signer = key) => {
    const proof = { name, timestamp: Math.floor(Date.now() / 1_000), owner: signer.address };
    const signature = await signer.signTypedData(usernameProofTypedData(proof));
    return client.call('completeRegistration', {
      lodixProof: { name, timestamp: proof.timestamp, signature },
    });
  };
  // Here 200 means that the name is taken and 400 that it is free, which sets up the two claims
  // below.
  expect((await client.call('getLodix', { lodix: 'juniper' })).status).toBe(200);
  expect((await client.call('getLodix', { lodix: 'newcomer' })).status).toBe(400);
  expect((await claim('juniper')).errors[0]?.reason).toBe('lodix_unavailable');
  expect((await claim('newcomer', privateKeyToAccount(generatePrivateKey()))).status).toBe(400);
  await claim('newcomer');

  await client.call('submitSelectedOnboardingInterests', {
    interests: [{ type: 'wrapped', content: { groupType: 'cats' } }],
    promptingExistingUsers: false,
  });
  // The two updates send different fields, so the picture is set without repeating the name and
  // bio.
  await client.call('updateUser', { displayName: 'New', bio: 'Just here' });
  await client.call('updateUser', { pfp: 'https://pictures.example/new.jpg' });
  expect(await stateOf(person)).toMatchObject({
    hasCompletedRegistration: true,
    user: { username: 'newcomer' },
  });

  // The account follows next to nothing yet, but its home feed must still come back with 15 items.
  const { result } = await client.call('getFeedItems', { feedKey: 'home', feedType: 'default' });
  expect(result.items).toHaveLength(15);
});

test.each(['Juniper@mail.example', 'dot@mail.example'])(
  'a sign-up may not take the e-mail address %s',
  async email => {
    // The key is brand new, so the refusal has to come from the address rather than from the
    // account.
    const { authRequest, custody } = await newcomer();
    const { errors } = await custody.call('createOnboarding', { authRequest, email });
    expect(errors[0]?.reason).toBe('not_available');
  },
);

// The part of the address before the @ selects the case. Expected values are matched partially, so
// fields left out of a row are not checked.
test.each([
  ['elsewhere', { hasZun: true, hasStorage: true, hasDelegatedSigner: false }],
  ['storageless', { hasZun: true, hasStorage: false }],
  ['uninvited', { hasZun: false, canRegisterUsername: false }],
])('a sign-up that begins with "%s" meets a rare case', async (word, expected) => {
  const person = await newcomer();
  const { authRequest, custody } = person;
  await custody.call('createOnboarding', { authRequest, email: `${word}@mail.example` });
  await fetch(lastMatch(/(http\S+)/));
  expect(await stateOf(person)).toMatchObject(expected);
});

test('an upload URL accepts only pictures, and serves them back', async () => {
  const { client } = await newcomer();
  const { result } = await client.call('generateImageUploadUrl');
  // Posts to the same URL on both calls. The refused HTML file must therefore leave the upload
  // open, or the PNG after it would fail.
  const send = async (type: string) => {
    const form = new FormData();
    form.append('file', new Blob(['picture'], { type }) as never);
    const response = await fetch(result.url, { method: 'POST', body: form });
    return response.json() as Promise<{ result?: { variants: string[] } }>;
  };
  expect((await send('text/html')).result).toBeUndefined();
  const stored = await send('image/png');
  // Fetches the second variant, which is the cropped address, and still expects the exact bytes
  // that were sent.
  const picture = await fetch(stored.result!.variants[1]!);
  expect([picture.headers.get('content-type'), await picture.text()]).toEqual(['image/png', 'picture']);
});
