/*
 * Runs pairing and inbox key publishing against a real backend started for these tests, with each
 * device simulated by its own key store, transport and API client. A pairing goes through
 * createSyncChannel and then confirmKeyAgreement, after which the old phone can encrypt the phrase
 * for the channel and the new phone can open it. Other tests put a stranger or a dishonest relay
 * between the two, or send requests with signatures that don't fit. The backend is shared, so each
 * test works in a channel with a fresh id.
 */
import { createHash, randomUUID } from 'node:crypto';
import { runInThisContext } from 'node:vm';
import { VellomireApiClient } from '@/api/client/VellomireApiClient';
import { syncChannelTexts } from '@/api/devices/signedTexts';
import type { SyncChannelMessage } from '@/api/records/SyncChannelMessage';
import { base64ToText } from '@/utilities/base64';
import { base64ToBase64Url } from '@/utilities/base64Url';
import { keyOf } from '../../backend/signIn/seededKeys';
import { startBackend } from '../../backend/startBackend';
import { signedIn } from '../../backend/testing/backendClient';
import { seededZunOf } from '../../backend/users/people';
import { ensureInboxKeys } from './ensureInboxKeys';
import { confirmKeyAgreement, createSyncChannel } from './keyAgreement';
import { getKeyTransport, resetKeyTransport } from './keyTransports';
import { getConversation } from './localInbox';
import { createSoftwareModule } from './software/softwareModule';
import { VellomireAsyncDataStore } from './VellomireAsyncDataStore';
import { VellomireCryptographyKeyStore } from './VellomireCryptographyKeyStore';

jest.mock('@/platform/secureStore', () => require('@/testing/fakeSecureStore'));
// Still gives way to other work, but without the real delay, so code that waits between attempts
// runs quickly and two devices can take turns.
jest.mock('@/utilities/scheduling', () => ({ sleep: () => new Promise(resolve => setTimeout(resolve)) }));

const phrase = 'the recovery phrase';

let backend: Awaited<ReturnType<typeof startBackend>>;
let channelId: string;

beforeAll(async () => {
  // The app's fetch has no native module in tests, so use Node's.
  globalThis.fetch = runInThisContext('fetch');
  backend = await startBackend();
});
afterAll(() => backend.close());
beforeEach(() => {
  channelId = randomUUID();
});

/**
 * The random name matters: getKeyTransport keeps transports by key store name, so two devices with
 * one name would share a transport. Without a secret, the device's requests carry no sign-in.
 */
const createDevice = async (secret?: string) => {
  const keyStore = new VellomireCryptographyKeyStore(randomUUID(), createSoftwareModule());
  const getAuthToken = async () => (secret ? { secret } : undefined);
  const api = new VellomireApiClient({ baseUrl: backend.url, fetch, getAuthToken });
  const transport = await getKeyTransport({ keyStore });
  // Real calls wrapped in mocks, so that a test can make one fail or answer falsely. Pairing uses
  // these, while `api` stays a direct way to the backend. The methods are bound because they are
  // called on another object here.
  const relay = {
    updateSyncChannel: jest.fn(api.updateSyncChannel.bind(api)),
    getSyncChannel: jest.fn(api.getSyncChannel.bind(api)),
    markSyncChannelMessageRead: jest.fn(api.markSyncChannelMessageRead.bind(api)),
  };
  // Spreading this copies only the reference to cancelController, so setting its `cancel` also
  // reaches a pairing that is already running.
  const step = {
    keyStore,
    dataStore: new VellomireAsyncDataStore(),
    vellomireApiClient: relay,
    syncChannelIdentifier: channelId,
    cancelController: { cancel: false },
  };
  return {
    api,
    relay,
    keyStore,
    transport,
    step,
    key: base64ToBase64Url(transport.base64PublicKey),
    read: async () =>
      (await api.getSyncChannel(await transport.generateSyncChannelGetParams(channelId))).data.result
        .messages,
    // Posts only this device's request for an agreement, without waiting for a peer as `pair`
    // does.
    request: async () => api.updateSyncChannel(await transport.initiateKeyAgreement(channelId)),
    pair: async (sender: boolean, peerPublicKey?: string) =>
      confirmKeyAgreement({
        ...step,
        sender,
        agreement: await createSyncChannel({ ...step, sender, peerPublicKey }),
      }),
  };
};

type Device = Awaited<ReturnType<typeof createDevice>>;

/**
 * Gives undefined when the transport gets no plaintext from the message, which the tests use as
 * the sign that a device can't read it.
 */
const open = async ({ transport }: Device, message: SyncChannelMessage) => {
  const plaintext = await transport.handleSyncMessage(message);
  return plaintext && base64ToText(plaintext);
};

/** A validly signed message with any text. */
const postNoise = async ({ keyStore, api }: Device, message: string) => {
  // Signs with a new key instead of the transport's, so the noise can't be linked to the key the
  // device uses for pairing.
  const key = await keyStore.createEphemeralKey();
  const messageHash = createHash('sha256').update(message).digest('hex');
  const signature = await key.signMessage(syncChannelTexts.post(channelId, messageHash));
  await api.updateSyncChannel({
    channelId,
    message,
    messageHash,
    base64PublicKey: key.base64PublicKey,
    ...signature,
  });
};

test.each([
  ['with the key in the code', true],
  ['with a code that has no key', false],
])('two devices pair %s, despite failing requests', async (_, hasKey) => {
  const [oldPhone, newPhone] = [await createDevice(), await createDevice()];
  // The first call of each kind fails once, and the next ones reach the backend. The pairing
  // succeeds only if each is tried again.
  for (const request of Object.values(newPhone.relay)) request.mockRejectedValueOnce(new Error('Offline'));
  await Promise.all([newPhone.pair(false), oldPhone.pair(true, hasKey ? newPhone.key : undefined)]);
  expect(await open(newPhone, await oldPhone.transport.encryptString(channelId, phrase))).toBe(phrase);
});

test('a stranger who posts noise and keys neither stops the pairing nor gets the phrase', async () => {
  const [oldPhone, newPhone, stranger] = [await createDevice(), await createDevice(), await createDevice()];
  for (const noise of [
    'not base64!',
    btoa('not JSON'),
    btoa('null'),
    btoa('{"type":"PublicKey"}'),
    btoa('{"type":"SymmetricKey"}'),
  ])
    await postNoise(stranger, noise);
  // When the new phone calls createSyncChannel below, this is the only well-formed request in the
  // channel, because the old phone starts pairing later.
  await stranger.request();

  // The new phone hears from the stranger first, and the old phone last.
  const agreement = await createSyncChannel({ ...newPhone.step, sender: false });
  await stranger.request();
  await Promise.all([
    confirmKeyAgreement({ ...newPhone.step, sender: false, agreement }),
    oldPhone.pair(true, newPhone.key),
  ]);
  // Encrypted once and kept: the stranger has to find this very payload in the channel, and the
  // new phone has to open it at the end.
  const payload = await oldPhone.transport.encryptString(channelId, phrase);
  await oldPhone.api.updateSyncChannel(payload);

  const overheard = await stranger.read();
  for (const message of overheard) {
    expect(Buffer.from(message.message, 'base64').toString()).not.toContain(phrase);
    await stranger.transport.receiveKeyAgreementRequest(message);
    expect(await open(stranger, message)).toBeUndefined();
  }
  // Without this, the loop above could pass simply because the stranger never received the
  // encrypted phrase.
  expect(overheard).toContainEqual(payload);
  expect(stranger.transport.getTransportKey()).toBeUndefined();

  // Nor can the stranger slip the new phone a phrase of their own now.
  const confirmation = await stranger.transport.confirmKeyAgreement(
    channelId,
    { peerPublicKey: newPhone.transport.base64PublicKey },
    true,
  );
  // The new phone handles the stranger's confirmation first, so the refusal below isn't merely due
  // to its never having arrived.
  await open(newPhone, confirmation!);
  expect(
    await open(newPhone, await stranger.transport.encryptString(channelId, 'another phrase')),
  ).toBeUndefined();
  // The key agreed with the old phone still works, so the stranger's confirmation hasn't replaced
  // it.
  expect(await open(newPhone, payload)).toBe(phrase);
});

test('a relay that answers in the new phone’s place is never agreed with', async () => {
  const [oldPhone, newPhone, relay] = [await createDevice(), await createDevice(), await createDevice()];
  // Each message has one flaw: the relay's own key, the new phone's key over the relay's
  // signature, or a genuine request for another channel.
  const own = await relay.transport.initiateKeyAgreement(channelId);
  const forOtherChannel = await newPhone.transport.initiateKeyAgreement('another channel');
  const messages = [own, { ...own, base64PublicKey: newPhone.transport.base64PublicKey }, forOtherChannel];
  oldPhone.relay.getSyncChannel.mockImplementation(async () => {
    // Cancels during the first answer, so the pairing has seen the messages but ends instead of
    // asking forever.
    oldPhone.step.cancelController.cancel = true;
    return { data: { result: { messages } } } as never;
  });
  // Preparing to mark a message as read would show that the old phone had accepted it.
  const received = jest.spyOn(oldPhone.transport, 'generateSetMessageReadParams');

  await expect(oldPhone.pair(true, newPhone.key)).rejects.toThrow('the operation has been cancelled');
  expect(received).not.toHaveBeenCalled();
  await expect(oldPhone.transport.encryptString(channelId, phrase)).rejects.toThrow('no confirmed key');
});

test('the key of a pairing serves no other channel, and is gone after a reset', async () => {
  const [oldPhone, newPhone] = [await createDevice(), await createDevice()];
  await Promise.all([newPhone.pair(false), oldPhone.pair(true, newPhone.key)]);
  // The same phone and the same key, but a channel without an agreement.
  await expect(oldPhone.transport.encryptString('next', phrase)).rejects.toThrow('no confirmed key');
  await resetKeyTransport(oldPhone);
  await expect(oldPhone.transport.encryptString(channelId, phrase)).rejects.toThrow('no confirmed key');
});

test('the backend lists only the unread messages of others, and checks every signature', async () => {
  const [author, reader] = [await createDevice(), await createDevice()];
  const message = await author.transport.initiateKeyAgreement(channelId);
  await author.api.updateSyncChannel(message);
  // Posting the same message again succeeds, yet the reader gets it only once.
  await author.api.updateSyncChannel(message);
  expect([await author.read(), await reader.read()]).toEqual([[], [message]]);

  const forReading = await reader.transport.generateSyncChannelGetParams(channelId);
  // These change the text, the channel or the key under a valid signature, or reuse one made for
  // reading to mark or delete. They are functions so that no request rejects before its turn, when
  // nothing would handle it.
  for (const forged of [
    () => author.api.updateSyncChannel({ ...message, message: btoa('{}') }),
    () => author.api.updateSyncChannel({ ...message, channelId: 'another channel' }),
    () => reader.api.getSyncChannel({ ...forReading, base64PublicKey: message.base64PublicKey }),
    () => reader.api.markSyncChannelMessageRead({ ...forReading, messageHash: message.messageHash }),
    () => reader.api.deleteSyncChannel(forReading),
  ])
    await expect(forged()).rejects.toMatchObject({ status: 400 });

  await reader.api.markSyncChannelMessageRead(
    await reader.transport.generateSetMessageReadParams(channelId, message.messageHash),
  );
  expect(await reader.read()).toEqual([]);
});

test('inbox keys are published once, and only with the custody key’s signature', async () => {
  const custodyKey = keyOf('pilar');
  const zun = seededZunOf('pilar');
  const { api, keyStore } = await createDevice((await signedIn(backend.url, custodyKey)).bearer);
  const account = { keyStore, zun, vellomireApiClient: api };
  // The address is always that of custodyKey, and only the signing key varies. A signature by
  // another account's key must therefore be refused.
  const ensure = (signer: typeof custodyKey) =>
    ensureInboxKeys({
      ...account,
      address: custodyKey.address,
      deviceId: 'd',
      deviceName: 'Phone',
      walletSignMessage: message => signer.signMessage({ message }),
    });

  await expect(ensure(keyOf('dot'))).rejects.toMatchObject({ status: 400 });
  const published = async () => (await api.getDirectQuibKeysByAccount({ zun })).data.result.keys;
  await ensure(custodyKey);
  const first = await published();
  await ensure(custodyKey);
  // Equal keys show that the second call neither replaced them nor added a device.
  expect(await published()).toEqual(first);
  // Reads the published keys back as a peer would. The single participant must carry the inbox id
  // of this very key store.
  expect((await getConversation({ ...account, participants: [zun] })).participants).toMatchObject([
    { zun, address: custodyKey.address, inboxId: await keyStore.getInboxId() },
  ]);
});
