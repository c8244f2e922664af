/*
 * Turns the cryptography module's calls by name into typed methods and key handles. Structured
 * values cross that border as JSON text, and keys cross it as ids or public keys. Symmetric keys
 * can also have an alias, which lives in `asyncStore` and points to the id that the module knows.
 * The passkey operations first check that the device supports them, and the inbox methods parse
 * what the module returns.
 */
import type { DirectQuibDeviceKey } from '@/api/records/DirectQuibDeviceKey';
import { asyncStore } from '@/platform/asyncStore';
import { arePasskeysSupported } from '@/platform/passkeySupport';
import { createQueue } from '@/utilities/createQueue';
import type { CallModule, DerivationRequest, RawAssertion } from './cryptographyModule';
import { UnexpectedStateError } from './errors';
import {
  type SymmetricDerivationMode,
  toEphemeralKey,
  toIdentityKey,
  toPreKey,
  toSignedPublicKey,
  toSymmetricKey,
  toVerifyingKey,
  VellomireSymmetricKey,
  type WithPublicKey,
} from './keyHandles';
import type { LocalConversation, LocalMessage, LocalParticipant, StoredPasskey } from './records';

/**
 * Keys are given as handles here; `deriveKey` sends only their ids.
 */
type Derivation = Pick<DerivationRequest, 'base64Salt' | 'base64Prefix' | 'info' | 'outputKeyLengths'> & {
  derivationMode: SymmetricDerivationMode;
  saltKey?: VellomireSymmetricKey;
  inputKey: VellomireSymmetricKey | VellomireSymmetricKey[];
  outputLength?: number;
};

type CreationOptions = { rp: { id: string }; challenge: string; user: { id: string; displayName: string } };
type AssertionOptions = { rpId: string; challenge: string; credentialId: string };
/**
 * The module returns `userInfo` as JSON text inside the JSON of the participant, so it has to be
 * parsed a second time.
 */
type RawParticipant = Omit<LocalParticipant, 'userInfo'> & { userInfo: string };

const toParticipant = (raw: RawParticipant): LocalParticipant => ({
  ...raw,
  userInfo: JSON.parse(raw.userInfo),
});

const toAssertion = ({ credentialID, userID, response }: RawAssertion) => ({
  id: credentialID,
  rawId: credentialID,
  response: {
    clientDataJSON: response.rawClientDataJSON,
    authenticatorData: response.rawAuthenticatorData,
    signature: response.signature,
    userHandle: userID,
  },
});

/**
 * The stored value is the key's id as a JSON string. Text that can't be parsed counts as no alias,
 * but a failing read of the store isn't caught here, and `createSymmetricKey` relies on that.
 */
const parseAlias = (text: string | null): string | undefined => {
  try {
    return JSON.parse(text ?? '');
  } catch {
    return undefined;
  }
};

/** The app's access to the device's keys, passkeys and encrypted inbox. It never sees a secret key. */
export class VellomireCryptographyKeyStore {
  /**
   * Used by `createSymmetricKey` alone; the other calls may overlap.
   */
  private readonly inOrder = createQueue();

  constructor(
    readonly name: string,
    private readonly call: CallModule,
  ) {}

  /** Opens the inbox of that name; the key store's own name stays. */
  initializeWithName(name: string) {
    return this.call('initializeWithName', name);
  }

  setName(name: string) {
    return this.initializeWithName(name);
  }

  async getSignedPreKey({ base64PublicKey }: WithPublicKey) {
    return toPreKey(this.call, await this.call('getSignedPreKey', base64PublicKey));
  }

  async getIdentityKey({ base64PublicKey }: WithPublicKey) {
    return toIdentityKey(this.call, await this.call('getIdentityKey', base64PublicKey));
  }

  async getEphemeralKey({ base64PublicKey }: WithPublicKey) {
    return toEphemeralKey(this.call, await this.call('getEphemeralKey', base64PublicKey));
  }

  private async findById(id: string) {
    const json = await this.call('getSymmetricKey', id);
    // An empty answer means that the module has no key with this id. An alias whose key is gone
    // therefore looks like no alias at all.
    return json ? toSymmetricKey(this.call, json) : undefined;
  }

  private async findByAlias(alias: string) {
    const id = parseAlias(await asyncStore.getItem(alias));
    return id ? this.findById(id) : undefined;
  }

  /** `id` is an alias or a key's own id. */
  async getSymmetricKey({ id }: { id: string }) {
    // The alias comes first. Its failure is ignored, unlike in `createSymmetricKey`, because the
    // text may still be a key's own id and nothing gets replaced here. A failure of the second
    // lookup does reject.
    const key = (await this.findByAlias(id).catch(() => undefined)) ?? (await this.findById(id));
    if (!key) throw new UnexpectedStateError('no such key');
    return key;
  }

  /**
   * The key of an alias, created if there is none. A failed lookup rejects, and calls don't overlap: replacing
   * a key would lose everything it has encrypted.
   */
  createSymmetricKey(alias: string) {
    return this.inOrder(async () => {
      // Looked up inside the queue: of two simultaneous calls for one alias, the second starts
      // after the first has stored its key and gets that same key.
      const existing = await this.findByAlias(alias);
      if (existing) return existing;
      // The new key comes from an agreement between two key pairs made on the spot, so no other
      // device takes part in it.
      const own = await this.createEphemeralKey();
      const counterpartyPublicKey = await this.createEphemeralKey();
      const key = await this.getSymmetricKey(await own.deriveKey({ counterpartyPublicKey }));
      // Stored before the key is handed out. If this write fails the call rejects, and nobody
      // encrypts with a key that the alias couldn't find again.
      await asyncStore.setItem(alias, JSON.stringify(key.id));
      return key;
    });
  }

  async createIdentityKey() {
    return toIdentityKey(this.call, await this.call('createIdentityKey'));
  }

  async createSignedPreKey(identityKey: WithPublicKey) {
    return toSignedPublicKey(this.call, await this.call('createSignedPreKey', identityKey.base64PublicKey));
  }

  async createEphemeralKey() {
    return toEphemeralKey(this.call, await this.call('createEphemeralKey'));
  }

  deleteSignedPreKey({ base64PublicKey }: WithPublicKey) {
    return this.call('deleteSignedPreKey', base64PublicKey);
  }

  deleteEphemeralKey({ base64PublicKey }: WithPublicKey) {
    return this.call('deleteEphemeralKey', base64PublicKey);
  }

  deleteSymmetricKey({ id }: { id: string }) {
    return this.call('deleteSymmetricKey', id);
  }

  /**
   * Callers should expect a rejection; `KeyTransport` turns one into an unknown author and drops
   * the message.
   */
  async parsePublicKey(text: string) {
    return toVerifyingKey(this.call, await this.call('parsePublicKey', text));
  }

  verifyPublicKey(identityPublicKey: string, signedPreKey: string, base64Signature: string) {
    return this.call('verifyPublicKey', identityPublicKey, signedPreKey, base64Signature);
  }

  /** One key, or a list when `outputKeyLengths` asks for several. */
  deriveKey(derivation: Omit<Derivation, 'outputKeyLengths'>): Promise<VellomireSymmetricKey>;
  deriveKey(derivation: Derivation): Promise<VellomireSymmetricKey | VellomireSymmetricKey[]>;
  /**
   * The first signature leaves out `outputKeyLengths` and promises a single key, so ordinary
   * callers needn't check for a list.
   */
  async deriveKey(derivation: Derivation) {
    // `flat` lets one key and a list take the same path: a key k becomes `[k.id]`, and `[a, b]`
    // becomes `[a.id, b.id]` in the same order. Options left undefined vanish from the JSON.
    const request: DerivationRequest = {
      derivationMode: derivation.derivationMode === 'HKDF_SHA256' ? 'hkdfsha256' : 'hmacsha256',
      base64Salt: derivation.base64Salt,
      saltKeyId: derivation.saltKey?.id,
      base64Prefix: derivation.base64Prefix,
      inputKeyIds: [derivation.inputKey].flat().map(({ id }) => id),
      info: derivation.info,
      outputLength: derivation.outputLength ?? 32,
      outputKeyLengths: derivation.outputKeyLengths,
    };
    const derived: { id: string }[] = JSON.parse(await this.call('deriveKey', JSON.stringify(request)));
    const keys = derived.map(({ id }) => new VellomireSymmetricKey(this.call, id));
    // The number of returned keys decides the shape, not the request. Two ids give a list, but a
    // single one gives a bare key even if `outputKeyLengths` was set.
    return keys.length > 1 ? keys : keys[0];
  }

  async isPasskeysSupported() {
    return arePasskeysSupported();
  }

  /**
   * Awaited before the module is called, so an unsupported device rejects with one and the same
   * error in each passkey method.
   */
  private async requirePasskeys() {
    if (!(await this.isPasskeysSupported())) throw new UnexpectedStateError('not supported');
  }

  async getStoredPasskeys(): Promise<StoredPasskey[]> {
    await this.requirePasskeys();
    return JSON.parse(await this.call('getStoredPasskeys'));
  }

  async updateStoredPasskey(credentialId: string, record: StoredPasskey): Promise<boolean> {
    await this.requirePasskeys();
    // The answer is JSON text, which parsing turns into the boolean. Unparsed, even the text
    // `false` would count as true.
    return JSON.parse(await this.call('updateStoredPasskeys', credentialId, JSON.stringify(record)));
  }

  async deleteStoredPasskey(credentialId: string): Promise<boolean> {
    await this.requirePasskeys();
    return JSON.parse(await this.call('deleteStoredPasskey', credentialId));
  }

  async register({ rp, challenge, user }: CreationOptions) {
    await this.requirePasskeys();
    // The module takes these by position, and the display name comes before the user's id. Both
    // are strings, so the compiler wouldn't notice a swap.
    const { credentialID, response } = await this.call(
      'register',
      rp.id,
      challenge,
      user.displayName,
      user.id,
    );
    return {
      id: credentialID,
      rawId: credentialID,
      response: {
        clientDataJSON: response.rawClientDataJSON,
        attestationObject: response.rawAttestationObject,
      },
    };
  }

  /** Resolves to undefined when the blob wasn't written. */
  async addMnemonicToCredential({
    rpId,
    challenge,
    credentialId,
    largeBlob,
  }: AssertionOptions & { largeBlob: string }) {
    await this.requirePasskeys();
    const raw = await this.call('addMnemonicToCredential', rpId, challenge, credentialId, largeBlob);
    return raw && toAssertion(raw);
  }

  async authenticate({ rpId, challenge, credentialId }: AssertionOptions) {
    await this.requirePasskeys();
    const raw = await this.call('authenticate', rpId, challenge, credentialId);
    // `largeBlob` sits beside `response`, not inside it, and `addMnemonicToCredential` returns no
    // such field.
    return { ...toAssertion(raw), largeBlob: raw.largeBlob };
  }

  getInboxId() {
    return this.call('getInboxId');
  }

  /** The caller fills in the account, the device and the signature. */
  async getPublicInboxKeys() {
    // The three values are told apart by position only: identity key, signed pre-key, inbox id.
    const [identityKey, signedPreKey, inboxId]: string[] = JSON.parse(await this.call('getPublicInboxKeys'));
    // One missing value is enough to reject, so callers never get a record with half of the keys.
    if (!identityKey || !signedPreKey || !inboxId) throw new UnexpectedStateError('keys not instantiated');
    // Built once, so that both records carry the same inbox id and the same timestamp.
    const shared = {
      keyId: '',
      base64Signature: '',
      deviceId: '',
      deviceName: '',
      account: '',
      inboxId,
      timestamp: Date.now(),
    };
    const idk: DirectQuibDeviceKey = { ...shared, type: 'idk', base64PublicKey: identityKey };
    const spk: DirectQuibDeviceKey = { ...shared, type: 'spk', base64PublicKey: signedPreKey };
    return { idk, spk };
  }

  async getInbox(): Promise<LocalConversation[]> {
    const inbox: (Omit<LocalConversation, 'participants'> & { participants: RawParticipant[] })[] =
      JSON.parse(await this.call('getInbox'));
    // Only the participants need more work; the other fields of a conversation are kept as they
    // were parsed.
    return inbox.map(raw => ({ ...raw, participants: raw.participants.map(toParticipant) }));
  }

  async getConversationParticipants(conversationId: string) {
    const raw: RawParticipant[] = JSON.parse(await this.call('getConversationParticipants', conversationId));
    return raw.map(toParticipant);
  }

  async getConversationPage(
    conversationId: string,
    pageSize: number,
    before?: number,
    after?: number,
  ): Promise<LocalMessage[]> {
    // `before` wins if both bounds are given. A `before` of 500 asks for (500, 'before'), an
    // `after` of 200 for (200, 'after'), and no bound at all for (0, 'after'). The test is for
    // undefined, so a `before` of 0 still counts as a bound.
    const direction = before === undefined ? 'after' : 'before';
    return JSON.parse(
      await this.call('getConversationPage', conversationId, pageSize, before ?? after ?? 0, direction),
    );
  }

  /**
   * The ratchet state comes from the caller and the result goes back to it; this class stores
   * neither.
   */
  async bulkRatchetDecrypt(state: unknown, messages: unknown): Promise<unknown> {
    return JSON.parse(await this.call('bulkRatchetDecrypt', JSON.stringify(state), JSON.stringify(messages)));
  }

  async bulkRatchetEncrypt(
    conversationId: string,
    state: unknown,
    participants: LocalParticipant[],
    message: string,
    account: string,
    zun: number,
    messageId: string,
  ): Promise<unknown> {
    // The state travels as an argument of its own, apart from the rest. Participants go out in
    // their parsed form, with `userInfo` as a nested value and not as the text in which the module
    // delivers it.
    const request = JSON.stringify({ conversationId, participants, message, account, zun, messageId });
    return JSON.parse(await this.call('bulkRatchetEncrypt', JSON.stringify(state), request));
  }

  setMessageStatus(conversationId: string, messageId: string, status: string) {
    return this.call('setMessageStatus', conversationId, messageId, status);
  }

  setConversationsRead(conversationIds: string[]) {
    return this.call('setConversationsRead', JSON.stringify(conversationIds));
  }

  deleteConversation(conversationId: string) {
    return this.call('deleteConversation', conversationId);
  }

  clearOldMessages() {
    return this.call('clearOldMessages');
  }

  /**
   * This method doesn't touch the aliases in `asyncStore`. If an alias outlives its key,
   * `findById` gives undefined and `createSymmetricKey` makes a new key under the same alias.
   */
  wipeData() {
    return this.call('wipeData');
  }
}

/**
 * The shape in which other classes receive the store; `KeyTransport`, for one, takes it together
 * with its own agreement key.
 */
export type WithKeyStore = { keyStore: VellomireCryptographyKeyStore };
