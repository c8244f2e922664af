/*
 * Tests passkey backups against a fake authenticator that stores blobs in memory, with the key
 * store's records going to a fake secure store. A backup creates a passkey with `create`, writes
 * the phrase with a first `get`, and a later `get` reads it back. The key store is shared by all
 * tests, so both fakes are emptied before each one, and the numbering of credentials starts again
 * at 1.
 */
import { create, get } from 'react-native-passkeys';
import { arePasskeysSupported } from '@/platform/passkeySupport';
import { secureItems } from '@/testing/fakeSecureStore';
import { wipeKeystore } from './localData';
import {
  authenticatePasskey,
  backUpPhraseInPasskey,
  getStoredPasskeys,
  initiatePasskeyRegistration,
  isBackedUpInPasskey,
  refreshStoredPasskey,
} from './passkeys';
import { stores } from './stores';

jest.mock('@/platform/secureStore', () => require('@/testing/fakeSecureStore'));
jest.mock('@/platform/passkeySupport', () => ({
  arePasskeysSupported: jest.fn(),
  getPasskeyDomain: () => 'app.test',
}));

const { keyStore } = stores;
const mnemonic = 'a recovery phrase';
const owner = { address: '0xA', zun: 1, username: 'ann', displayName: null, pfpUrl: '' };

const assertion = (largeBlob: object) => ({ response: {}, clientExtensionResults: { largeBlob } }) as never;

beforeEach(() => {
  secureItems.clear();
  jest.mocked(arePasskeysSupported).mockReturnValue(true);
  let count = 0;
  // Like a real authenticator, it keeps one passkey for each user handle.
  const passkeys = new Map<string, { id: string; blob?: string }>();
  jest.mocked(create).mockImplementation(async ({ user }) => {
    const id = `credential-${++count}`;
    // A second passkey under the same handle replaces the first. The tests that back up twice and
    // then read credential-1 therefore also need each registration to use a handle of its own.
    passkeys.set(user.id, { id });
    return { id, response: {} } as never;
  });
  jest.mocked(get).mockImplementation(async ({ extensions, allowCredentials }) => {
    // Only the first allowed credential counts, so a request that names none is rejected.
    const passkey = [...passkeys.values()].find(({ id }) => id === allowCredentials?.[0]?.id);
    if (!passkey) throw new Error('No such passkey');
    passkey.blob = extensions?.largeBlob?.write ?? passkey.blob;
    return assertion(extensions?.largeBlob?.write ? { written: true } : { blob: passkey.blob });
  });
});

test('a backup puts the phrase into the passkey and nowhere else, and its record survives a wipe', async () => {
  await backUpPhraseInPasskey({ keyStore, mnemonic, ...owner });
  // An undefined username counts as no change, so the record keeps "ann" while the display name is
  // replaced.
  await refreshStoredPasskey({
    keyStore,
    address: '0xA',
    changes: { displayName: 'Ann', username: undefined },
  });
  await wipeKeystore({ keyStore });

  expect(await getStoredPasskeys({ keyStore })).toEqual([
    { ...owner, displayName: 'Ann', credentialId: 'credential-1' },
  ]);
  expect(await authenticatePasskey({ keyStore, credentialId: 'credential-1' })).toBe(mnemonic);
  expect([...secureItems.values()].join()).not.toContain(mnemonic);
  expect(await isBackedUpInPasskey({ keyStore, address: '0xB' })).toBe(false);
});

test.each([
  ['the user cancels the write', () => Promise.reject(new Error('Cancelled'))],
  ['the authenticator does not write', async () => assertion({ written: false })],
  ['the authenticator has no large blobs', async () => assertion({})],
])('a second backup leaves no record, and the first one intact, when %s', async (_, write) => {
  await backUpPhraseInPasskey({ keyStore, mnemonic, ...owner });
  // Set after the first backup, so it replaces the write of the second one only. The final
  // authentication uses the ordinary fake again.
  jest.mocked(get).mockImplementationOnce(write);
  await expect(backUpPhraseInPasskey({ keyStore, mnemonic, ...owner })).rejects.toThrow();
  // Asks the key store directly, because getStoredPasskeys of the module hides pending records and
  // so would also hide one left behind.
  expect(await keyStore.getStoredPasskeys()).toMatchObject([{ credentialId: 'credential-1' }]);
  expect(await authenticatePasskey({ keyStore, credentialId: 'credential-1' })).toBe(mnemonic);
});

test('a passkey is no backup if the app closed before the phrase was written', async () => {
  // Only the first of the two steps, so the record is still pending.
  await initiatePasskeyRegistration({ keyStore, ...owner });
  expect(await isBackedUpInPasskey({ keyStore, address: owner.address })).toBe(false);
});

test('each address is listed once, in its first place with its last record', async () => {
  // A map keeps a key's first position but its last value, so "third" takes the place of "first",
  // ahead of "second".
  for (const [credentialId, address] of Object.entries({ first: '0xA', second: '0xB', third: '0xA' }))
    await keyStore.updateStoredPasskey(credentialId, { ...owner, address, credentialId });
  expect(await getStoredPasskeys({ keyStore })).toMatchObject([
    { credentialId: 'third' },
    { credentialId: 'second' },
  ]);
});

test('without platform support, operations reject and nothing counts as backed up', async () => {
  await backUpPhraseInPasskey({ keyStore, mnemonic, ...owner });
  // Turned off only after a successful backup, so the record exists and the result below depends
  // on support alone.
  jest.mocked(arePasskeysSupported).mockReturnValue(false);
  await expect(authenticatePasskey({ keyStore, credentialId: 'credential-1' })).rejects.toThrow(
    'not supported',
  );
  expect(await isBackedUpInPasskey({ keyStore, address: owner.address })).toBe(false);
});
