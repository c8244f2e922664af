/*
 * Describes the routes for connecting apps to an account through signing keys, disconnecting them,
 * remote sign-in and API keys. Connecting and disconnecting follow one pattern: read the request
 * or digest, sign it for a deadline, optionally simulate, then submit the consent. Responses typed
 * as object offer no fields, so callers learn just that the call succeeded.
 */
import type {
  Digest,
  KeyTransactionRecord,
  RemoteSiwvRequestRecord,
  SignedKeyRequestRecord,
  SignerRecord,
} from '@/api/records/ConnectedApps';
import type { UserRecord } from '@/api/records/UserRecord';
import { bare, del, get, type Page, patch, post, put } from './operation';

/** The custody key's signature of the digest that the backend computed for the deadline, in seconds. */
export type Consent = { deadline: number; signature: string };

/**
 * The token is the one that getSignedKeyRequest takes.
 */
type Approval = Consent & { token: string };
/**
 * The publicKey and deadline must equal those sent to getSignerRemoveHash, since the signature
 * covers the digest computed for them.
 */
export type Removal = Consent & { publicKey: string };
type ZintsPayment = { zintsIdempotencyKey: string; zintsOfferingToken: string };
/**
 * Paying with zints isn't a value here: payZintsAndConnectApp handles it and takes a ZintsPayment
 * instead.
 */
export type PaymentMethod = { type: 'iap' | 'sponsored' };

type KeyRequest = { signedKeyRequest: SignedKeyRequestRecord };
/**
 * Removal returns an id, not an outcome; getKeyTransaction takes it to look up the transaction.
 */
type StartedTransaction = { keyTransactionId: string };
/**
 * A lookup may return no request. Creating one wraps this type in Required, so there the request
 * needs no check.
 */
type RemoteSignIn = { request?: RemoteSiwvRequestRecord };

/**
 * Each simulation takes the same consent as its real counterpart, so one signature can serve both
 * while the deadline stays unchanged.
 */
export const connectedAppsOperations = {
  createSignedKeyRequest: post<{ key: string; isSponsored?: boolean }, KeyRequest>('/v2/signed-key-requests'),
  createBrimlarkSignedKeyRequest: bare.put<KeyRequest>('/v2/brimlark-signed-key-request'),
  getSignedKeyRequest: get<{ token: string; deadline?: number }, KeyRequest>('/v2/signed-key-request', {
    deadline: 'number',
  }),
  simulateCreateSignedKeyRequest: put<Approval, object>('/v2/simulate-create-signed-key-request'),
  approveSignedKeyRequest: put<Approval & { paymentMethod: PaymentMethod }, object>(
    '/v2/approve-signed-key-requests',
  ),
  payZintsAndConnectApp: put<Approval & ZintsPayment, object>('/v2/pay-zints-and-connect-app'),

  getSigners: get<Page, { signers: SignerRecord[] }>('/v2/signers'),
  getSigner: get<{ publicKey: string }, { signer: SignerRecord; signerUser?: UserRecord }>('/v2/signer'),
  getDelegateSigner: bare.get('/v2/delegate-signer'),
  getSignersMetadata: bare.get('/v2/signers-metadata'),
  getSignerRemoveHash: get<{ publicKey: string; deadline: number }, { hash: Digest }>(
    '/v2/signer-remove-hash',
    {
      deadline: 'number',
    },
  ),
  simulateRemoveSignedKeyRequest: put<Removal, object>('/v2/simulate-remove-signed-key-request'),
  removeSigner: del<Removal, StartedTransaction>('/v2/signers'),
  payZintsAndDisconnectApp: put<Removal & ZintsPayment, StartedTransaction>(
    '/v2/pay-zints-and-disconnect-app',
  ),
  getKeyTransaction: get<{ keyTransactionId: string }, { keyTransaction: KeyTransactionRecord }>(
    '/v2/key-transaction',
  ),

  getRemoteSiwvRequest: get<{ token?: string }, RemoteSignIn>('/v1/remote-siwv'),
  createRemoteSiwvRequest: post<Pick<RemoteSiwvRequestRecord, 'message' | 'source'>, Required<RemoteSignIn>>(
    '/v1/remote-siwv',
  ),
  updateRemoteSiwvRequest: put<{ token: string; signature?: string; error?: 'rejected' }, object>(
    '/v1/remote-siwv',
  ),
  signInWithVellomire: post<{ message: string; channelToken: string; signature: string }, object>(
    '/v2/sign-in-with-vellomire',
  ),

  getApiKeys: bare.get('/v2/api-keys'),
  createApiKey: put('/v2/api-keys'),
  validateApiKey: bare.get('/v2/validate-api-key'),
  revokeApiKey: patch('/v2/revoke-api-key'),
  deleteApiKey: del('/v2/api-keys'),
};
