/*
 * Wraps the noble curve, cipher and hash functions in the few operations that the key calls need.
 * The functions keep no state: secret keys come in as bytes, while public keys, signatures and
 * wrapped keys are base64 text. Wrapping builds on seal and authenticate, and unwrapping reverses
 * it with open.
 */
import { gcm } from '@noble/ciphers/aes';
import { ed25519, edwardsToMontgomeryPriv, edwardsToMontgomeryPub, x25519 } from '@noble/curves/ed25519';
import { hkdf } from '@noble/hashes/hkdf';
import { hmac } from '@noble/hashes/hmac';
import { sha256 } from '@noble/hashes/sha2';
import { concatBytes, randomBytes, utf8ToBytes } from '@noble/hashes/utils';
import { base64 } from '@scure/base';
import type { DerivationRequest } from '../cryptographyModule';
import { UnexpectedStateError } from '../errors';

/**
 * Wrapped keys start with an IV of this length and unwrap splits them here, so changing it makes
 * existing ones unreadable.
 */
const ivLength = 12;

/** Key pairs are Ed25519. They sign as they are, and agree after conversion to X25519. */
export const createPrivateKey = () => randomBytes(32);

export const publicKeyOf = (privateKey: Uint8Array) => base64.encode(ed25519.getPublicKey(privateKey));

/** Throws unless the text is a point on the curve. */
export const checkPublicKey = (publicKey: string) => {
  ed25519.ExtendedPoint.fromHex(base64.decode(publicKey));
};

export const sign = (privateKey: Uint8Array, message: string) =>
  base64.encode(ed25519.sign(utf8ToBytes(message), privateKey));

export const verify = (publicKey: string, message: string, signature: string) => {
  try {
    // Turning zip215 off selects the stricter RFC 8032 rules for point encodings.
    return ed25519.verify(base64.decode(signature), utf8ToBytes(message), base64.decode(publicKey), {
      zip215: false,
    });
  } catch {
    // Malformed base64 or a key of the wrong length makes the library throw, which counts as a
    // failed check.
    return false;
  }
};

/**
 * Hashing the shared point gives 32 bytes, the size that seal demands.
 */
export const agree = (privateKey: Uint8Array, publicKey: string) =>
  sha256(
    x25519.getSharedSecret(
      edwardsToMontgomeryPriv(privateKey),
      edwardsToMontgomeryPub(base64.decode(publicKey)),
    ),
  );

/**
 * Different purposes give unrelated values from one key, so a confirmation value says nothing
 * about the wrapping key.
 */
export const authenticate = (key: Uint8Array, purpose: string) => hmac(sha256, key, utf8ToBytes(purpose));

/** AES-256-GCM with a random IV. */
export const seal = (key: Uint8Array, plaintext: Uint8Array, associatedData: Uint8Array) => {
  // The library would also take 16 or 24 bytes and quietly use a weaker AES.
  if (key.length !== 32) throw new UnexpectedStateError('not a 256-bit key');
  const iv = randomBytes(ivLength);
  return { iv, ciphertext: gcm(key, iv, associatedData).encrypt(plaintext) };
};

/**
 * Throws if the key, the IV, the ciphertext or the associated data differs from what was sealed.
 */
export const open = (key: Uint8Array, iv: Uint8Array, ciphertext: Uint8Array, associatedData: Uint8Array) =>
  gcm(key, iv, associatedData).decrypt(ciphertext);

/** The kind is authenticated, so that a key can't be unwrapped as another kind. */
export const wrap = (key: Uint8Array, kind: string, secret: Uint8Array) => {
  const { iv, ciphertext } = seal(authenticate(key, 'wrapping'), secret, utf8ToBytes(kind));
  return base64.encode(concatBytes(iv, ciphertext));
};

/**
 * A 32-byte secret wraps to 60 bytes: 12 of IV, then 48 of ciphertext including the 16-byte tag.
 */
export const unwrap = (key: Uint8Array, kind: string, wrapped: string) => {
  const bytes = base64.decode(wrapped);
  return open(
    authenticate(key, 'wrapping'),
    bytes.subarray(0, ivLength),
    bytes.subarray(ivLength),
    utf8ToBytes(kind),
  );
};

/** Derives `outputLength` bytes, or one key for each of `outputKeyLengths`. */
export const derive = (request: DerivationRequest, inputKeys: Uint8Array[], saltKey?: Uint8Array) => {
  // An empty list counts as none, so there is at least one length and the reduce needs no start
  // value.
  const lengths = request.outputKeyLengths?.length ? request.outputKeyLengths : [request.outputLength];
  const total = lengths.reduce((sum, length) => sum + length);
  const salt = saltKey ?? base64.decode(request.base64Salt ?? '');
  const input = concatBytes(base64.decode(request.base64Prefix ?? ''), ...inputKeys);
  const info = utf8ToBytes(request.info ?? '');
  const output =
    request.derivationMode === 'hkdfsha256'
      ? hkdf(sha256, input, salt, info, total)
      : hmac(sha256, input, concatBytes(salt, info));
  // HMAC mode yields 32 bytes at most, so a total of 48 throws there, while HKDF stretches to the
  // total.
  if (output.length < total) throw new UnexpectedStateError('output too long');
  let end = 0;
  // Lengths 32 and 16 cut the output at 0 to 32 and 32 to 48.
  return lengths.map(length => {
    end += length;
    return output.slice(end - length, end);
  });
};
