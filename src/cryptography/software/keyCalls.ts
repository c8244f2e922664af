/*
 * Carries out the key operations over a vault: a call looks up secrets by random id or public key,
 * hands their bytes to the primitives and stores any new key before it answers. Callers mostly get
 * JSON or base64 text, and keys are named in it by id or public key; a key's own bytes leave only
 * wrapped. The three kinds of key pair share one set of calls, built once for each kind. The
 * isEphemeral flag travels with the secrets and decides whether a new key is kept in memory or
 * written to the store.
 */
import { equalBytes } from '@noble/ciphers/utils';
import { bytesToHex, concatBytes, randomBytes } from '@noble/hashes/utils';
import { base64 } from '@scure/base';
import type { DerivationRequest, KeyCalls } from '../cryptographyModule';
import * as primitives from './primitives';
import type { KeyKind, Secret, Vault } from './vault';

type KeyPairKind = Exclude<KeyKind, 'SymmetricKey'>;

/**
 * Gives 16 random bytes as 32 hex characters.
 */
export const randomId = () => bytesToHex(randomBytes(16));

/**
 * The label keeps a signature over a pre-key apart from one over the bare public key text. Signing
 * and verifying must both build the text here, or valid pre-keys stop verifying.
 */
const preKeyText = (publicKey: string) => `pre-key:${publicKey}`;

export const createKeyCalls = (vault: Vault): KeyCalls => {
  const symmetricKey = (id: string) => vault.get('SymmetricKey', id);
  const bytesOf = async (id: string) => (await symmetricKey(id)).bytes;
  // Both holders of a key compute the same value from it, so they can compare these instead of the
  // key.
  const confirmationOf = async (id: string) => primitives.authenticate(await bytesOf(id), 'confirmation');

  const addSymmetricKey = async (secret: Secret) => {
    const id = randomId();
    await vault.put('SymmetricKey', id, secret);
    return { id };
  };

  // Without bytes a fresh private key is made; unwrapping passes its own. The public key is the
  // name in the vault, so adding the same private key twice fills one slot.
  const addKeyPair = async (kind: KeyPairKind, bytes = primitives.createPrivateKey()) => {
    const base64PublicKey = primitives.publicKeyOf(bytes);
    await vault.put(kind, base64PublicKey, { bytes, isEphemeral: kind === 'EphemeralKey' });
    return { base64PublicKey };
  };

  const wrapKey = (kind: KeyKind) => async (id: string, name: string) =>
    primitives.wrap(await bytesOf(id), kind, (await vault.get(kind, name)).bytes);

  const callsOf = (kind: KeyPairKind) => ({
    create: async () => JSON.stringify(await addKeyPair(kind)),
    // The lookup serves only to reject when the key is missing; its result isn't used.
    get: async (base64PublicKey: string) => {
      await vault.get(kind, base64PublicKey);
      return JSON.stringify({ base64PublicKey });
    },
    sign: async (publicKey: string, message: string) =>
      JSON.stringify({ base64Signature: primitives.sign((await vault.get(kind, publicKey)).bytes, message) }),
    // The agreed secret takes over the flag of the own key pair, so what an ephemeral pair agrees
    // on also starts out in memory only.
    agree: async (publicKey: string, counterparty: string) => {
      const { bytes, isEphemeral } = await vault.get(kind, publicKey);
      return JSON.stringify(
        await addSymmetricKey({ bytes: primitives.agree(bytes, counterparty), isEphemeral }),
      );
    },
    // The public key is computed again from the unwrapped bytes, so name and key can't disagree.
    unwrap: async (id: string, wrapped: string) =>
      JSON.stringify(await addKeyPair(kind, primitives.unwrap(await bytesOf(id), kind, wrapped))),
  });

  const identity = callsOf('IdentityKey');
  const preKey = callsOf('SignedPreKey');
  const ephemeral = callsOf('EphemeralKey');

  return {
    createIdentityKey: identity.create,
    createEphemeralKey: ephemeral.create,
    // The identity key is fetched first, so an unknown one rejects before a pre-key has been
    // stored.
    createSignedPreKey: async identityPublicKey => {
      const { bytes } = await vault.get('IdentityKey', identityPublicKey);
      const { base64PublicKey } = await addKeyPair('SignedPreKey');
      return JSON.stringify({
        base64PublicKey,
        base64Signature: primitives.sign(bytes, preKeyText(base64PublicKey)),
      });
    },

    getIdentityKey: identity.get,
    getSignedPreKey: preKey.get,
    getEphemeralKey: ephemeral.get,
    // Uses find instead of get, so that a missing key gives empty text and not a rejection.
    getSymmetricKey: async id => {
      const secret = await vault.find('SymmetricKey', id);
      if (!secret) return '';
      // A caller that looks a key up by its id means to find it again, so the key must outlive the process.
      if (secret.isEphemeral) await vault.put('SymmetricKey', id, { ...secret, isEphemeral: false });
      return JSON.stringify({ id });
    },

    deleteSignedPreKey: publicKey => vault.remove('SignedPreKey', publicKey),
    deleteEphemeralKey: publicKey => vault.remove('EphemeralKey', publicKey),
    deleteSymmetricKey: id => vault.remove('SymmetricKey', id),
    wipeData: vault.wipe,

    parsePublicKey: async base64PublicKey => {
      primitives.checkPublicKey(base64PublicKey);
      return JSON.stringify({ base64PublicKey });
    },
    verifyPublicKey: async (identityPublicKey, publicKey, signature) =>
      primitives.verify(identityPublicKey, preKeyText(publicKey), signature),
    verifySignature: async (publicKey, message, signature) =>
      primitives.verify(publicKey, message, signature),
    signWithIdentityKey: identity.sign,
    signWithSignedPreKey: preKey.sign,
    signWithEphemeralKey: ephemeral.sign,

    agreeWithIdentityKey: identity.agree,
    agreeWithSignedPreKey: preKey.agree,
    agreeWithEphemeralKey: ephemeral.agree,
    deriveKey: async json => {
      const request: DerivationRequest = JSON.parse(json);
      const inputs = await Promise.all(request.inputKeyIds.map(symmetricKey));
      // An empty id counts as no salt key, and derive then falls back to the salt in the request.
      const saltKey = request.saltKeyId ? await bytesOf(request.saltKeyId) : undefined;
      // One lasting input is enough to make the outputs lasting: flags true and false give false.
      // The salt key has no say in this.
      const isEphemeral = inputs.every(input => input.isEphemeral);
      const outputs = primitives.derive(
        request,
        inputs.map(({ bytes }) => bytes),
        saltKey,
      );
      // Promise.all keeps the order, so the ids line up with the requested lengths.
      return JSON.stringify(await Promise.all(outputs.map(bytes => addSymmetricKey({ bytes, isEphemeral }))));
    },

    encrypt: async (id, base64Plaintext, prefixKeyId, base64AssociatedData = '') => {
      // The associated data travels in the clear, so it names the prefix key by a digest.
      const prefix = prefixKeyId
        ? primitives.authenticate(await bytesOf(prefixKeyId), 'prefix')
        : new Uint8Array();
      // With a prefix key the first 32 bytes are its digest, followed by the caller's data. The
      // whole is returned, because decrypt needs exactly these bytes and takes no prefix key id.
      const associatedData = concatBytes(prefix, base64.decode(base64AssociatedData));
      const { iv, ciphertext } = primitives.seal(
        await bytesOf(id),
        base64.decode(base64Plaintext),
        associatedData,
      );
      return JSON.stringify({
        base64IV: base64.encode(iv),
        base64Ciphertext: base64.encode(ciphertext),
        base64AssociatedData: base64.encode(associatedData),
      });
    },
    decrypt: async (id, iv, ciphertext, associatedData) =>
      base64.encode(
        primitives.open(
          await bytesOf(id),
          base64.decode(iv),
          base64.decode(ciphertext),
          base64.decode(associatedData),
        ),
      ),
    compareKey: async (id, otherId) => equalBytes(await bytesOf(id), await bytesOf(otherId)),
    generateConfirmationValue: async id => base64.encode(await confirmationOf(id)),

    wrapSymmetricKey: wrapKey('SymmetricKey'),
    wrapIdentityKey: wrapKey('IdentityKey'),
    wrapSignedPreKey: wrapKey('SignedPreKey'),
    wrapEphemeralKey: wrapKey('EphemeralKey'),
    unwrapIdentityKey: identity.unwrap,
    unwrapSignedPreKey: preKey.unwrap,
    unwrapEphemeralKey: ephemeral.unwrap,
    // The key gets a new id each time, so unwrapping the same text twice stores it under two ids.
    unwrapSymmetricKey: async (id, wrapped) => {
      const bytes = primitives.unwrap(await bytesOf(id), 'SymmetricKey', wrapped);
      return JSON.stringify(await addSymmetricKey({ bytes, isEphemeral: false }));
    },
  };
};
