/*
 * Turns the JSON that the cryptography module resolves to into objects with methods, so that
 * callers work with keys instead of ids. A handle keeps the `call` function and the key's name,
 * either an id or a base64 public key, and passes that name back with its requests. Agreeing on a
 * key or unwrapping one gives a new handle over the same `call`. Handles aren't told when their
 * key is deleted: they stay as they are, and later calls that need the key reject.
 */
import type { CallModule } from './cryptographyModule';
import { UnexpectedStateError } from './errors';
import type { Ciphertext } from './records';

/**
 * Any object with this field will do, so a public key received from a peer can be used for an
 * agreement without making a handle for it.
 */
export type WithPublicKey = { base64PublicKey: string };

export type AsymmetricDerivationMode = 'ECDH_SHA256';
export type SymmetricDerivationMode = 'HKDF_SHA256' | 'HMAC_SHA256';
export type SymmetricEncryptionMode = 'AES_256_GCM';

/** The module fixes the algorithm; the mode only documents what the caller expects. */
type Agreement = { counterpartyPublicKey: WithPublicKey; derivationMode?: AsymmetricDerivationMode };

/**
 * These names become part of module method names, so they must match the endings of the
 * `agreeWith` and `signWith` methods in `KeyCalls`.
 */
type KeyPairKind = 'EphemeralKey' | 'SignedPreKey' | 'IdentityKey';

/**
 * The cast checks nothing: malformed JSON throws, but JSON without the field gives undefined.
 */
const publicKeyIn = (json: string) => (JSON.parse(json) as WithPublicKey).base64PublicKey;

/**
 * Being async, it rejects instead of throwing at the call, so callers can handle it like any other
 * failed operation.
 */
const unsupported = async (): Promise<never> => {
  throw new UnexpectedStateError('!');
};

/** A handle names a key inside the module, and holds no secret itself. */
export class VellomireSymmetricKey {
  constructor(
    private readonly call: CallModule,
    readonly id: string,
  ) {}

  async encrypt(request: {
    base64Plaintext: string;
    aeadPrefix?: VellomireSymmetricKey;
    base64AssociatedData?: string;
    encryptionMode?: SymmetricEncryptionMode;
  }): Promise<Ciphertext> {
    // `encryptionMode` is left behind here and has no effect. Of the prefix key only the id goes
    // on, or undefined when there is none.
    const { base64Plaintext, aeadPrefix, base64AssociatedData } = request;
    return JSON.parse(
      await this.call('encrypt', this.id, base64Plaintext, aeadPrefix?.id, base64AssociatedData),
    );
  }

  /** Resolves to the plaintext in base64. */
  decrypt({ ciphertext }: { ciphertext: Ciphertext; encryptionMode?: SymmetricEncryptionMode }) {
    // The associated data travels inside the ciphertext object, so it must be stored and sent
    // along unchanged, or decryption rejects.
    const { base64IV, base64Ciphertext, base64AssociatedData } = ciphertext;
    return this.call('decrypt', this.id, base64IV, base64Ciphertext, base64AssociatedData);
  }

  compareKey(other: VellomireSymmetricKey) {
    return this.call('compareKey', this.id, other.id);
  }

  /** Proves to another holder of this key that we have it too, without revealing it. */
  generateConfirmationValue() {
    return this.call('generateConfirmationValue', this.id);
  }

  /**
   * Computes our own value and compares the texts, which works only because equal keys give equal
   * values. A value with anything random in it would never match.
   */
  async compareConfirmationValue(value: string) {
    return value === (await this.generateConfirmationValue());
  }

  wrapSymmetricKey(key: VellomireSymmetricKey) {
    return this.call('wrapSymmetricKey', this.id, key.id);
  }

  /**
   * Key pairs have no id, so here and in the next two methods the public key names the pair.
   * `this` is the key that does the wrapping.
   */
  wrapEphemeralKey(key: WithPublicKey) {
    return this.call('wrapEphemeralKey', this.id, key.base64PublicKey);
  }

  wrapSignedPreKey(key: WithPublicKey) {
    return this.call('wrapSignedPreKey', this.id, key.base64PublicKey);
  }

  wrapIdentityKey(key: WithPublicKey) {
    return this.call('wrapIdentityKey', this.id, key.base64PublicKey);
  }

  async unwrapSymmetricKey(wrapped: string) {
    return toSymmetricKey(this.call, await this.call('unwrapSymmetricKey', this.id, wrapped));
  }

  /**
   * The text must have been wrapped as the same kind of key: a wrapped ephemeral key is rejected
   * by `unwrapIdentityKey`.
   */
  async unwrapEphemeralKey(wrapped: string) {
    return toEphemeralKey(this.call, await this.call('unwrapEphemeralKey', this.id, wrapped));
  }

  /**
   * The handle comes from `toPreKey`, so it can agree and sign but has no `base64Signature`,
   * unlike one from `toSignedPublicKey`.
   */
  async unwrapSignedPreKey(wrapped: string) {
    return toPreKey(this.call, await this.call('unwrapSignedPreKey', this.id, wrapped));
  }

  async unwrapIdentityKey(wrapped: string) {
    return toIdentityKey(this.call, await this.call('unwrapIdentityKey', this.id, wrapped));
  }
}

export const toSymmetricKey = (call: CallModule, json: string) =>
  new VellomireSymmetricKey(call, JSON.parse(json).id);

/**
 * Fixes the kind first and returns the function that builds handles. With 'SignedPreKey',
 * `deriveKey` calls `agreeWithSignedPreKey` and `signMessage` calls `signWithSignedPreKey`, both
 * with the pair's own public key as the first argument.
 */
const toKeyPair = (kind: KeyPairKind) => (call: CallModule, json: string) => {
  const base64PublicKey = publicKeyIn(json);
  return {
    base64PublicKey,
    deriveKey: async ({ counterpartyPublicKey }: Agreement) =>
      toSymmetricKey(
        call,
        await call(`agreeWith${kind}`, base64PublicKey, counterpartyPublicKey.base64PublicKey),
      ),
    signMessage: async (message: string): Promise<{ base64Signature: string }> =>
      JSON.parse(await call(`signWith${kind}`, base64PublicKey, message)),
  };
};

export const toEphemeralKey = toKeyPair('EphemeralKey');
export type VellomireEphemeralPrivateKey = ReturnType<typeof toEphemeralKey>;

export const toPreKey = toKeyPair('SignedPreKey');
export type VellomirePrePrivateKey = ReturnType<typeof toPreKey>;

/** The module signs a pre-key as it creates it, so `signPublicKey` always rejects. */
export const toIdentityKey = (call: CallModule, json: string) => ({
  ...toKeyPair('IdentityKey')(call, json),
  signPublicKey: unsupported,
});
export type VellomireIdentitySigningPrivateKey = ReturnType<typeof toIdentityKey>;

/** `verify` always rejects: that takes the identity key, see the key store's `verifyPublicKey`. */
export const toSignedPublicKey = (call: CallModule, json: string) => {
  // Takes only these two from the pair, which leaves `signMessage` out of the result. `deriveKey`
  // still uses this pre-key as the own side of the agreement.
  const { base64PublicKey, deriveKey } = toPreKey(call, json);
  const { base64Signature }: { base64Signature: string } = JSON.parse(json);
  return { base64PublicKey, base64Signature, verify: unsupported, deriveKey };
};
export type VellomireSignedPublicKey = ReturnType<typeof toSignedPublicKey>;

/**
 * Checking a signature takes only the public key, so the module call is the same for each kind of
 * key and no `kind` is needed.
 */
export const toVerifyingKey = (call: CallModule, json: string) => {
  const base64PublicKey = publicKeyIn(json);
  return {
    base64PublicKey,
    verifySignature: (message: string, base64Signature: string) =>
      call('verifySignature', base64PublicKey, message, base64Signature),
  };
};
export type VellomireVerifyingPublicKey = ReturnType<typeof toVerifyingKey>;
