/** JSON text. */
type Json = Promise<string>;

/**
 * The handles pass their own public key first, which picks the private half to use. The JSON that
 * comes back is read for an `id`, the name of the agreed symmetric key.
 */
type Agree = (ownPublicKey: string, counterpartyPublicKey: string) => Json;
type Sign = (ownPublicKey: string, message: string) => Json;
/**
 * The wrapping key is named by its id in each case. The second name depends on the kind of key: an
 * id for a symmetric key, the base64 public key for a key pair.
 */
type Wrap = (wrappingKeyId: string, wrappedKeyName: string) => Promise<string>;
/**
 * Resolves to JSON from which a new handle is built, so it has to carry an `id` for a symmetric
 * key or a `base64PublicKey` for a key pair.
 */
type Unwrap = (wrappingKeyId: string, wrapped: string) => Json;
type Verify = (publicKey: string, message: string, base64Signature: string) => Promise<boolean>;

export type KeyCalls = {
  createIdentityKey: () => Json;
  /**
   * The identity key named here signs the new pre-key within this call, so it has to exist first.
   */
  createSignedPreKey: (identityPublicKey: string) => Json;
  createEphemeralKey: () => Json;
  getIdentityKey: (publicKey: string) => Json;
  getSignedPreKey: (publicKey: string) => Json;
  getEphemeralKey: (publicKey: string) => Json;
  /** An empty string when there is no such key. */
  getSymmetricKey: (id: string) => Json;
  deleteSignedPreKey: (publicKey: string) => Promise<void>;
  deleteEphemeralKey: (publicKey: string) => Promise<void>;
  deleteSymmetricKey: (id: string) => Promise<void>;
  parsePublicKey: (text: string) => Json;
  /** Whether the identity key signed the pre-key. */
  verifyPublicKey: (
    identityPublicKey: string,
    publicKey: string,
    base64Signature: string,
  ) => Promise<boolean>;
  verifySignature: Verify;
  signWithIdentityKey: Sign;
  signWithSignedPreKey: Sign;
  signWithEphemeralKey: Sign;
  agreeWithIdentityKey: Agree;
  agreeWithSignedPreKey: Agree;
  agreeWithEphemeralKey: Agree;
  deriveKey: (request: string) => Json;
  /**
   * `prefixKeyId` names another key and isn't itself key material. The resolved JSON holds the IV,
   * the ciphertext and the associated data, and `decrypt` needs all three.
   */
  encrypt: (id: string, base64Plaintext: string, prefixKeyId?: string, base64AssociatedData?: string) => Json;
  /**
   * All four arguments are plain strings, so swapping two of them still compiles. There is no
   * parameter for a prefix key, even for text that was encrypted with one.
   */
  decrypt: (
    id: string,
    base64IV: string,
    base64Ciphertext: string,
    base64AssociatedData: string,
  ) => Promise<string>;
  /**
   * Two ids can stand for equal keys, for example after deriving twice from the same inputs, so
   * comparing the ids themselves wouldn't answer this.
   */
  compareKey: (id: string, otherId: string) => Promise<boolean>;
  generateConfirmationValue: (id: string) => Promise<string>;
  wrapSymmetricKey: Wrap;
  wrapIdentityKey: Wrap;
  wrapSignedPreKey: Wrap;
  wrapEphemeralKey: Wrap;
  unwrapSymmetricKey: Unwrap;
  unwrapIdentityKey: Unwrap;
  unwrapSignedPreKey: Unwrap;
  unwrapEphemeralKey: Unwrap;
  wipeData: () => Promise<void>;
};

export type InboxCalls = {
  initializeWithName: (name: string) => Promise<void>;
  getInboxId: () => Promise<string>;
  /** The identity key, the signed pre-key and the inbox id. */
  getPublicInboxKeys: () => Json;
  getInbox: () => Json;
  getConversationPage: (
    id: string,
    pageSize: number,
    cursorTime: number,
    direction: 'before' | 'after',
  ) => Json;
  getConversationParticipants: (conversationId: string) => Json;
  setMessageStatus: (conversationId: string, messageId: string, status: string) => Promise<void>;
  setConversationsRead: (conversationIds: string) => Promise<void>;
  deleteConversation: (conversationId: string) => Promise<void>;
  clearOldMessages: () => Promise<void>;
  bulkRatchetEncrypt: (state: string, message: string) => Json;
  bulkRatchetDecrypt: (state: string, messages: string) => Json;
};

export type RawAssertion = {
  credentialID: string;
  userID?: string;
  largeBlob?: string;
  response: { rawClientDataJSON: string; rawAuthenticatorData: string; signature: string };
};

export type PasskeyCalls = {
  getStoredPasskeys: () => Json;
  updateStoredPasskeys: (credentialId: string, record: string) => Json;
  deleteStoredPasskey: (credentialId: string) => Json;
  register: (
    rpId: string,
    challenge: string,
    userName: string,
    userId: string,
  ) => Promise<{
    credentialID: string;
    response: { rawClientDataJSON: string; rawAttestationObject: string };
  }>;
  /** Resolves to undefined when the authenticator didn't write the blob. */
  addMnemonicToCredential: (
    rpId: string,
    challenge: string,
    credentialId: string,
    largeBlob: string,
  ) => Promise<RawAssertion | undefined>;
  authenticate: (rpId: string, challenge: string, credentialId: string) => Promise<RawAssertion>;
};

/**
 * The boundary behind which all key material stays. Only ids, public keys and ciphertexts cross it, as
 * strings, so that it can be implemented natively as well.
 */
export type CryptographyModule = KeyCalls & InboxCalls & PasskeyCalls;

/**
 * Ties the arguments and the result to the method's name: `call('compareKey', id, otherId)` takes
 * two strings and gives a `Promise<boolean>`. `Awaited` unwraps the method's own promise first, so
 * the result isn't typed as a promise within a promise.
 */
export type CallModule = <Name extends keyof CryptographyModule>(
  name: Name,
  ...args: Parameters<CryptographyModule[Name]>
) => Promise<Awaited<ReturnType<CryptographyModule[Name]>>>;

/**
 * The modes are spelled differently from the `HKDF_SHA256` and `HMAC_SHA256` of the key handles,
 * so a value of one type can't be passed as the other.
 */
export type DerivationRequest = {
  derivationMode: 'hkdfsha256' | 'hmacsha256';
  base64Salt?: string;
  saltKeyId?: string;
  base64Prefix?: string;
  inputKeyIds: string[];
  info?: string;
  outputLength: number;
  /**
   * One entry for each key wanted: with `[32, 32]` the key store hands back two keys.
   */
  outputKeyLengths?: number[];
};
