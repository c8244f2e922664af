/*
 * Establishes who sent a request, either by looking up a session token or by recovering the
 * address that signed a payload. Recovery yields an address for almost any well-formed signature,
 * so it proves nothing until that address is compared with an expected one or matched to an
 * account. Recovered addresses are put in lower case first, because viem returns them in mixed
 * case.
 */
import {
  hashMessage,
  isHex,
  recoverAddress,
  recoverMessageAddress,
  recoverTypedDataAddress,
  size,
} from 'viem';
import { custodyBearerText, type UsernameProof, usernameProofTypedData } from '@/api/client/custodyForms';
import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';
import { type BackendRequest, HttpError } from '../core/handler';
import type { State } from '../core/state';
import { type Address, accountByToken, authTokens, formerAddresses } from './state';

/**
 * How far a payload's issue time may run ahead of this clock. The expiry gets no such allowance.
 */
const allowedClockSkew = 60_000;

const lower = (address: Address) => address.toLowerCase() as Address;

/**
 * Checks the form before viem sees it: 65 bytes, normally `0x` and 130 digits.
 */
const signatureOf = (text: string | undefined): Address => {
  if (!isHex(text) || size(text) !== 65) throw new HttpError(400, 'invalid_signature');
  return text;
};

/**
 * Serves failed recoveries and wrong signers alike, so both give the same answer.
 */
const rejectSignature = () => {
  throw new HttpError(400, 'invalid_signature');
};

/**
 * The same header carries a session token or a custody signature, depending on the call. Without a
 * bearer the result is undefined.
 */
export const bearerOf = ({ headers }: BackendRequest) =>
  /^Bearer (.+)$/.exec(headers.authorization ?? '')?.[1];

/** Throws if the account has moved to another key, and names that key's address. */
export const checkIsCurrent = (state: State, address: Address) => {
  const account = formerAddresses(state).get(address);
  if (!account) return;
  throw new HttpError(401, 'address_potentially_obsolete', undefined, { custodyAddress: account.address });
};

/** The account of the request's auth token. */
export const authenticate = (state: State, request: BackendRequest) => {
  const token = bearerOf(request) ?? '';
  const address = authTokens(state).get(token);
  // Comes before the account lookup, so that a moved account is answered with its new address and
  // not just `invalid_auth_token`.
  if (address) checkIsCurrent(state, address);
  const account = accountByToken(state, token);
  if (!account) throw new HttpError(401, 'invalid_auth_token');
  return account;
};

type SignedPayload = { payload?: CustodyBearerPayload; signature?: string };

/**
 * Checks the form, then the times, then recovers the signer; each failure is a 401.
 */
const signerOf = async ({ payload, signature }: SignedPayload): Promise<Address> => {
  const now = Date.now();
  if (!payload || !isHex(signature) || size(signature) !== 65)
    throw new HttpError(401, 'invalid_custody_bearer');
  // Phrased as a negation because a comparison with a missing time is false, so a payload without
  // times counts as expired.
  if (!(payload.expiresAt > now && payload.issuedAt <= now + allowedClockSkew)) {
    throw new HttpError(401, 'custody_bearer_expired');
  }
  const message = custodyBearerText(payload);
  return recoverMessageAddress({ message, signature }).then(lower, () => {
    throw new HttpError(401, 'invalid_custody_bearer');
  });
};

/** The address of the key that signed the request. */
export const custodyAddressOf = (request: BackendRequest, payload: CustodyBearerPayload | undefined) =>
  signerOf({ payload, signature: bearerOf(request) });

/**
 * Unreadable tokens become an empty object, which `signerOf` refuses with its usual 401 instead of
 * a parse error. The spread does the same for a bare `null`.
 */
const decodeToken = (token: string): SignedPayload => {
  try {
    return { ...JSON.parse(Buffer.from(token, 'base64url').toString()) };
  } catch {
    return {};
  }
};

/** The address of the key that made a token with an embedded payload. */
export const addressOfVerificationToken = (token = '') => signerOf(decodeToken(token));

/** Throws unless `address` signed the raw hash. */
export const checkDigestSignature = async (address: Address, hash: Address, signature: string) => {
  const signer = await recoverAddress({ hash, signature: signatureOf(signature) }).catch(rejectSignature);
  if (lower(signer) !== address) rejectSignature();
};

/** Throws unless `address` signed the text as a personal message. */
export const checkMessageSignature = (address: Address, message: string, signature = '') =>
  checkDigestSignature(address, hashMessage(message), signature);

/**
 * Here both sides are converted, so the proof may name its owner in mixed case.
 */
export const checkUsernameProof = async (proof: UsernameProof, signature: string) => {
  const signer = await recoverTypedDataAddress({
    ...usernameProofTypedData(proof),
    signature: signatureOf(signature),
  }).catch(rejectSignature);
  if (lower(signer) !== lower(proof.owner)) rejectSignature();
};
