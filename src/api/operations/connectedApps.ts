import type { FrameDetails } from '@/api/records/FrameDetails';
import { bare, del, get, type Page, patch, post, put } from './operation';

/** A mini app or web page asks the user to sign in there. */
export type RemoteSiwvRequest = {
  token: string;
  message: string;
  signature?: string;
  error?: string;
  source?: { frame?: FrameDetails; domain?: string };
};

export const connectedAppsOperations = {
  deleteApiKey: del('/v2/api-keys'),
  getDelegateSigner: bare.get('/v2/delegate-signer'),
  createSignedKeyRequest: post('/v2/signed-key-requests'),
  getSignersMetadata: bare.get('/v2/signers-metadata'),
  validateApiKey: bare.get('/v2/validate-api-key'),
  getRemoteSiwvRequest: get<{ token?: string }, { request?: RemoteSiwvRequest }>('/v1/remote-siwv'),
  createRemoteSiwvRequest: post('/v1/remote-siwv'),
  updateRemoteSiwvRequest: put<{ token: string; signature?: string; error?: 'rejected' }>('/v1/remote-siwv'),
  approveSignedKeyRequest: put<{
    token: string;
    deadline: number;
    signature: string;
    paymentMethod: { type: 'iap' | 'sponsored' };
  }>('/v2/approve-signed-key-requests'),
  getKeyTransaction: get<{ keyTransactionId: string }>('/v2/key-transaction'),
  payZintsAndConnectApp: put<{
    zintsIdempotencyKey: string;
    zintsOfferingToken: string;
    token: string;
    deadline: number;
    signature: string;
  }>('/v2/pay-zints-and-connect-app'),
  payZintsAndDisconnectApp: put<{
    zintsIdempotencyKey: string;
    zintsOfferingToken: string;
    publicKey: string;
    signature: string;
    deadline: number;
  }>('/v2/pay-zints-and-disconnect-app'),
  signInWithVellomire: post<{ message: string; channelToken: string; signature: string }>(
    '/v2/sign-in-with-vellomire',
  ),
  getSignedKeyRequest: get<{ token: string; deadline?: number }>('/v2/signed-key-request', {
    deadline: 'number',
  }),
  getSigner: get<{ publicKey: string }>('/v2/signer'),
  getSignerRemoveHash: get<{ publicKey: string; deadline: number }>('/v2/signer-remove-hash', {
    deadline: 'number',
  }),
  removeSigner: del<{ publicKey: string; signature: string; deadline: number }>('/v2/signers'),
  getSigners: get<Page>('/v2/signers'),
  simulateCreateSignedKeyRequest: put<{ token: string; deadline: number; signature: string }>(
    '/v2/simulate-create-signed-key-request',
  ),
  simulateRemoveSignedKeyRequest: put<{ publicKey: string; signature: string; deadline: number }>(
    '/v2/simulate-remove-signed-key-request',
  ),
  getApiKeys: bare.get('/v2/api-keys'),
  createApiKey: put('/v2/api-keys'),
  createBrimlarkSignedKeyRequest: bare.put('/v2/brimlark-signed-key-request'),
  revokeApiKey: patch('/v2/revoke-api-key'),
};
