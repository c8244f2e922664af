/*
 * Exercises the key store together with the transport, local data, inbox and data store helpers,
 * using the software module over a fake secure store. `launch` builds a new key store but leaves
 * the stored items alone, so a second call within a test plays the part of a restart. Both stores
 * are shared by the whole file and emptied before each test. Failures of the storage are staged by
 * `failNextRead`, which has to be called right before the operation that should meet them.
 */
import { asyncStore } from '@/platform/asyncStore';
import { secureItems, secureStore } from '@/testing/fakeSecureStore';
import { textToBase64 } from '@/utilities/base64';
import { getKeyTransport } from './keyTransports';
import { decrypt, encrypt, wipeKeystore } from './localData';
import { onePerParticipantSet, pageOfMessages, setName } from './localInbox';
import type { LocalConversation } from './records';
import { createSoftwareModule } from './software/softwareModule';
import { VellomireAsyncDataStore } from './VellomireAsyncDataStore';
import { VellomireCryptographyKeyStore } from './VellomireCryptographyKeyStore';

// Jest hoists this above the imports, so the key store gets the fake from the start. The factory
// uses `require` because imported names can't be relied on that early.
jest.mock('@/platform/secureStore', () => require('@/testing/fakeSecureStore'));

/** A key store over whatever is stored, as after a restart. */
const launch = () => new VellomireCryptographyKeyStore('test', createSoftwareModule());

/**
 * Rejects one read and then lets the rest through. Emptying the stores doesn't take back a queued
 * rejection, so one that no read consumes would hit some later read.
 */
const failNextRead = () => secureStore.getItem.mockRejectedValueOnce(new Error('Locked'));

beforeEach(async () => {
  secureItems.clear();
  await asyncStore.clear();
});

test('two key pairs agree on a key, which rejects a changed ciphertext', async () => {
  const keyStore = launch();
  const identity = await keyStore.createIdentityKey();
  const preKey = await keyStore.createSignedPreKey(identity);
  const ephemeral = await keyStore.createEphemeralKey();
  // Each side combines its own private key with the other's public key, so `ours` and `theirs` are
  // the same secret under separate handles.
  const ours = await ephemeral.deriveKey({ counterpartyPublicKey: preKey });
  const theirs = await preKey.deriveKey({ counterpartyPublicKey: ephemeral });
  // Agrees with the same ephemeral key but from the identity key, which gives a different secret.
  // It serves as the wrong key below.
  const other = await identity.deriveKey({ counterpartyPublicKey: ephemeral });

  const confirmation = await ours.generateConfirmationValue();
  expect(await theirs.compareConfirmationValue(confirmation)).toBe(true);
  expect(await other.compareConfirmationValue(confirmation)).toBe(false);

  const base64Plaintext = textToBase64('für dich');
  // The prefix key is given only here: `theirs` decrypts the result on the next line without being
  // told of it.
  const ciphertext = await ours.encrypt({ base64Plaintext, aeadPrefix: other, base64AssociatedData: 'AAAA' });
  expect(await theirs.decrypt({ ciphertext })).toBe(base64Plaintext);
  // The IV has to be new for each encryption, since AES-GCM loses its protection when one is
  // repeated under the same key.
  expect((await ours.encrypt({ base64Plaintext })).base64IV).not.toBe(ciphertext.base64IV);
  await expect(other.decrypt({ ciphertext })).rejects.toThrow();
  // Key, IV and ciphertext are all right here and only the associated data differs, which shows
  // that it is authenticated too.
  await expect(theirs.decrypt({ ciphertext: { ...ciphertext, base64AssociatedData: '' } })).rejects.toThrow();

  // Only the supposed signer varies. The ephemeral key is a well-formed public key as well, so the
  // `false` comes from the signature not matching it.
  const isSignedBy = ({ base64PublicKey }: { base64PublicKey: string }) =>
    keyStore.verifyPublicKey(base64PublicKey, preKey.base64PublicKey, preKey.base64Signature);
  expect([await isSignedBy(identity), await isSignedBy(ephemeral)]).toEqual([true, false]);
});

test('derived keys depend on their inputs, and a wrapped key comes back only as its own kind', async () => {
  const keyStore = launch();
  const inputKey = await keyStore.createSymmetricKey('root');
  // Input key and mode stay fixed, so `info` is the only thing that can make two results differ.
  const derive = (info: string) => keyStore.deriveKey({ derivationMode: 'HKDF_SHA256', inputKey, info });
  const key = await derive('a');
  expect([await key.compareKey(await derive('a')), await key.compareKey(await derive('b'))]).toEqual([
    true,
    false,
  ]);
  expect(
    await keyStore.deriveKey({ derivationMode: 'HKDF_SHA256', inputKey, outputKeyLengths: [32, 32] }),
  ).toHaveLength(2);

  expect(
    await (await inputKey.unwrapSymmetricKey(await inputKey.wrapSymmetricKey(key))).compareKey(key),
  ).toBe(true);
  const pair = await keyStore.createEphemeralKey();
  const wrapped = await key.wrapEphemeralKey(pair);
  // The pair is deleted before unwrapping, so that the last line can succeed only by restoring it
  // from the wrapped text.
  await keyStore.deleteEphemeralKey(pair);
  await expect(pair.signMessage('text')).rejects.toThrow('no such key');
  // The same text unwraps on the next line, so this rejection is due to the kind asked for and not
  // to a damaged text.
  await expect(key.unwrapIdentityKey(wrapped)).rejects.toThrow();
  expect((await key.unwrapEphemeralKey(wrapped)).base64PublicKey).toBe(pair.base64PublicKey);
});

test('ephemeral keys, and keys derived from them, are never stored', async () => {
  const keyStore = launch();
  const own = await keyStore.createEphemeralKey();
  const inputKey = await own.deriveKey({ counterpartyPublicKey: await keyStore.createEphemeralKey() });
  await keyStore.deriveKey({ derivationMode: 'HKDF_SHA256', inputKey });
  // Looks at the names in both stores, so a key that landed in either of them would fail the test.
  expect([...secureItems.keys(), ...(await asyncStore.getAllKeys())]).toEqual([]);
});

test('local data stays readable after concurrent first uses, a failed lookup and a restart', async () => {
  const first = launch();
  // Both encryptions start before any key is stored. If each made a key of its own, one would
  // replace the other, and one of the two texts would be unreadable after the restart.
  const ciphertexts = await Promise.all(['one', 'two'].map(data => encrypt({ keyStore: first, data })));

  const keyStore = launch();
  // A read that fails must not be taken for a missing key. Creating a new one at that point would
  // overwrite the stored key and lose both texts.
  failNextRead();
  await expect(keyStore.createSymmetricKey('MASTER_KEY')).rejects.toThrow('secure storage');
  expect(await Promise.all(ciphertexts.map(data => decrypt({ keyStore, data })))).toEqual(['one', 'two']);
});

test('a wipe erases the keys, and the key store works afterwards', async () => {
  const keyStore = launch();
  const data = await encrypt({ keyStore, data: 'secret' });
  // Opens a transport before the wipe, so that the last line shows a usable one can still be had
  // afterwards.
  await getKeyTransport({ keyStore });
  await wipeKeystore({ keyStore });

  // Has to be checked before the new encryption below, which stores a key again.
  expect(secureItems.size).toBe(0);
  await expect(decrypt({ keyStore, data })).rejects.toThrow('no such key');
  expect(await decrypt({ keyStore, data: await encrypt({ keyStore, data: 'new' }) })).toBe('new');
  await expect((await getKeyTransport({ keyStore })).initiateKeyAgreement('c')).resolves.toBeDefined();
});

test('each account has its own inbox, even when opening it fails at first', async () => {
  const keyStore = launch();
  // No account has been chosen yet, so there is no inbox whose keys could be returned.
  await expect(keyStore.getPublicInboxKeys()).rejects.toThrow('keys not instantiated');
  await setName({ keyStore, zun: 1 });
  const firstId = await keyStore.getInboxId();

  // The first inbox is open when opening the second fails. The retry must open the second one,
  // neither repeating the failure nor staying with the first id.
  failNextRead();
  await expect(setName({ keyStore, zun: 2 })).rejects.toThrow();
  await setName({ keyStore, zun: 2 });
  expect(await keyStore.getInboxId()).not.toBe(firstId);
  await setName({ keyStore, zun: 1 });
  expect(await keyStore.getInboxId()).toBe(firstId);
});

test('the inbox lists the newest conversation of each set of people, and pages in time order', () => {
  // Builds only the fields that the listing needs, hence the cast. Without a timestamp
  // `lastMessage` is undefined, as in a conversation that has no messages.
  const conversation = (conversationName: string, zuns: number[], timestamp?: number) =>
    ({
      conversationName,
      participants: zuns.map(zun => ({ zun })),
      lastMessage: timestamp && { timestamp },
    }) as LocalConversation;
  // 'old' and 'new' have the same people, as order and the repeated 12 don't count, and the later
  // timestamp wins. The zuns are sorted as text, which puts '12' before '3' and gives '12-3'.
  // 'empty' is dropped for want of a last message.
  const inbox = [
    conversation('old', [3, 12], 1),
    conversation('other', [3, 4], 2),
    conversation('new', [12, 3, 12], 3),
    conversation('empty', [3, 5]),
  ];
  expect(onePerParticipantSet(inbox)).toMatchObject([
    { conversationId: '12-3', conversationName: 'new' },
    { conversationId: '3-4', conversationName: 'other' },
  ]);

  // The messages are out of order on purpose. Without `before`, the page is the first two in time,
  // 1 and 2. With `before` 9, all three qualify and the two latest are taken, 2 and 3, still in
  // ascending order.
  const messages = [3, 1, 2].map(timestamp => ({ timestamp, messageType: 'text' }));
  const page = (before?: number) =>
    pageOfMessages(messages, { pageSize: 2, before }).map(({ timestamp }) => timestamp);
  expect([page(), page(9)]).toEqual([
    [1, 2],
    [2, 3],
  ]);
});

test('the data store keeps overlapping writes, and falls back on unreadable text', async () => {
  const dataStore = new VellomireAsyncDataStore();
  // None of these waits for another. If two writes read the same old record, the later one would
  // drop the other's entry. The clearing is called last and so must also remove the fetch time set
  // just before it, which then reads as 0.
  await Promise.all([
    dataStore.setLastConversationReadTime('a', 1),
    dataStore.setLastConversationReadTime('b', 2),
    dataStore.setLastConversationFetchTime('a', 3),
    dataStore.clearConversationFetchTimes(),
  ]);
  expect(await dataStore.getItem('last-reads', {})).toEqual({ a: 1, b: 2 });
  expect(await dataStore.getLastConversationFetchTime('a')).toBe(0);
  // A lone brace isn't valid JSON, so parsing fails and the time falls back to 0 instead of
  // rejecting.
  await asyncStore.setItem('sync-channel-time', '{');
  expect(await dataStore.getLastSyncTime()).toBe(0);
});
