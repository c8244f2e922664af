/*
 * Creates and uses passkeys through the platform, and keeps a list of records about them in the
 * secure store. A text can be written into a passkey's large blob and read back later; both go
 * through one shared assertion request that differs only in its blob option. Challenges arrive as
 * base64 and are turned into base64url on the way to the platform. The records are handled
 * separately, so registering a passkey doesn't add one by itself.
 */
import { bytesToHex, randomBytes } from '@noble/hashes/utils';
import { base64urlnopad, utf8 } from '@scure/base';
import { create, get } from 'react-native-passkeys';
import { passkeysStorageKey } from '@/storage/keys';
import { base64ToBase64Url, base64UrlEncode } from '@/utilities/base64Url';
import type { PasskeyCalls, RawAssertion } from '../cryptographyModule';
import { UnexpectedStateError } from '../errors';
import type { StoredPasskey } from '../records';
import { secureRecord } from './secureRecord';

/**
 * In milliseconds, which makes 30 minutes.
 */
const timeout = 1_800_000;
/**
 * These are COSE algorithm identifiers, listed in order of preference when a passkey is
 * registered.
 */
const es256 = -7;
const rs256 = -257;

/**
 * In this library encoding bytes as utf8 yields a string, so the call reads backwards: base64url
 * text to bytes, then bytes to text.
 */
const base64UrlDecode = (field: string) => utf8.encode(base64urlnopad.decode(field));

/**
 * A new passkey replaces the one with the same user handle, on every device that shares the keychain, and starts
 * out empty. With a handle of its own (64 bytes at most) it can't destroy a backup that another device relies on.
 */
const createUserHandle = (userId: string) => base64UrlEncode(`${userId}:${bytesToHex(randomBytes(8))}`);

const assert = async (
  rpId: string,
  challenge: string,
  id: string,
  largeBlob: { read: true } | { write: string },
) => {
  const credential = await get({
    rpId,
    challenge: base64ToBase64Url(challenge),
    timeout,
    userVerification: 'required',
    allowCredentials: [{ type: 'public-key', id }],
    extensions: { largeBlob },
  });
  if (!credential) throw new UnexpectedStateError('no passkey was chosen');
  const { clientDataJSON, authenticatorData, signature, userHandle } = credential.response;
  const assertion: RawAssertion = {
    credentialID: credential.id,
    userID: userHandle,
    response: { rawClientDataJSON: clientDataJSON, rawAuthenticatorData: authenticatorData, signature },
  };
  // The spread puts `blob` or `written` beside the assertion, and adds nothing when the platform
  // returned no large blob result.
  return { assertion, ...credential.clientExtensionResults.largeBlob };
};

/** The records are kept apart from the keys, and survive their wipe: they are the only way to the backups. */
export const createPasskeyCalls = (): PasskeyCalls => {
  const records = secureRecord<StoredPasskey[]>(passkeysStorageKey, []);
  return {
    getStoredPasskeys: async () => JSON.stringify(await records.read()),
    updateStoredPasskeys: async (credentialId, json) => {
      // The id comes last, so the argument wins over a credentialId inside the JSON.
      const record: StoredPasskey = { ...JSON.parse(json), credentialId };
      // A known id is replaced in place and a new one goes to the end, so there is no second
      // record for an id.
      await records.edit(all =>
        all.some(other => other.credentialId === credentialId)
          ? all.map(other => (other.credentialId === credentialId ? record : other))
          : [...all, record],
      );
      return 'true';
    },
    deleteStoredPasskey: async credentialId => {
      // An unknown id leaves the list as it was and still answers 'true'.
      await records.edit(all => all.filter(record => record.credentialId !== credentialId));
      return 'true';
    },

    register: async (rpId, challenge, userName, userId) => {
      const credential = await create({
        challenge: base64ToBase64Url(challenge),
        rp: { name: 'Brimlark', id: rpId },
        user: { id: createUserHandle(userId), name: userName, displayName: userName },
        pubKeyCredParams: [es256, rs256].map(alg => ({ type: 'public-key', alg })),
        timeout,
        attestation: 'none',
        authenticatorSelection: {
          authenticatorAttachment: 'platform',
          requireResidentKey: true,
          residentKey: 'required',
          userVerification: 'required',
        },
        extensions: { largeBlob: { support: 'required' } },
      });
      if (!credential) throw new UnexpectedStateError('no passkey was created');
      const { clientDataJSON, attestationObject } = credential.response;
      return {
        credentialID: credential.id,
        response: { rawClientDataJSON: clientDataJSON, rawAttestationObject: attestationObject },
      };
    },
    addMnemonicToCredential: async (rpId, challenge, credentialId, largeBlob) => {
      const { assertion, written } = await assert(rpId, challenge, credentialId, {
        write: base64UrlEncode(largeBlob),
      });
      // Undefined tells the caller that the passkey answered but the blob wasn't written.
      return written ? assertion : undefined;
    },
    authenticate: async (rpId, challenge, credentialId) => {
      const { assertion, blob } = await assert(rpId, challenge, credentialId, { read: true });
      // A passkey without a blob gives no text; only a blob that is there gets decoded.
      return { ...assertion, largeBlob: blob && base64UrlDecode(blob) };
    },
  };
};
