/*
 * Checks the verdicts on pasted manifests against a running backend: manifestOf signs a manifest
 * and can spoil one part of it, and verify sends it and returns the state.
 */
import { generateDomainManifest } from '@/miniapps/formats/generateDomainManifest';
import { base64UrlEncode } from '@/utilities/base64Url';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';
import { seededZunOf } from '../users/people';

let backend: Awaited<ReturnType<typeof startBackend>>;
let client: Awaited<ReturnType<typeof signedIn>>;

beforeAll(async () => {
  backend = await startBackend();
  client = await signedIn(backend.url);
});
afterAll(() => backend.close());

/**
 * The key is pilar's in every case. `claimed` changes the zun before the signing, so the signature
 * holds but the owner is wrong; `forged` replaces fields afterwards, so the signed text and the
 * signature no longer belong together.
 */
const manifestOf = async ({ claimed = 'pilar', forged = {} }) => {
  const key = keyOf('pilar');
  const { accountAssociation } = await generateDomainManifest({
    domain: 'mine.example',
    zun: seededZunOf(claimed),
    custodyAddress: key.address,
    signMessage: message => key.signMessage({ message }),
  });
  return JSON.stringify({ accountAssociation: { ...accountAssociation, ...forged } });
};

const verify = async (manifest: string) =>
  (await client.call('getDomainManifestState', { manifest })).result.state;

// The rows stop at different checks: the first has a good signature and fails on the owner, the
// next two fail on the signature, and the last can't be decoded at all.
test.each([
  ['another account', { claimed: 'juniper' }, /not the custody address/],
  ['a swapped domain', { forged: { payload: base64UrlEncode('{"domain":"x.example"}') } }, /signature/],
  ['no signature', { forged: { signature: '' } }, /signature/],
  ['a garbled header', { forged: { header: '%%' } }, /Invalid account association: header/],
])('a manifest with %s is refused', async (_, changes, message) =>
  expect(await verify(await manifestOf(changes))).toMatchObject({
    verified: false,
    message: expect.stringMatching(message),
  }),
);

test('a signed manifest is valid, and text that is not JSON is not', async () => {
  expect((await verify(await manifestOf({}))).verified).toBe(true);
  // Fails while the text is being parsed, so the message speaks of the manifest and not of the
  // account association.
  expect(await verify('{')).toMatchObject({
    verified: false,
    message: expect.stringMatching(/^Invalid manifest/),
  });
});
