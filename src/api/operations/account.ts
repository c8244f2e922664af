/*
 * Describes the backend's routes for sessions, custody and recovery as a table from operation name
 * to HTTP verb and path. The first type argument is the request and the second the response, while
 * a bare operation takes no request, so its single type argument is the response. Entries without
 * type arguments leave both to the helper's defaults.
 */
import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';
import type { AuthToken } from '@/api/records/OnboardingState';
import type { Recovery } from '@/api/records/Recovery';
import type { RecoveryAddress, RecoveryAddressChange } from '@/api/records/RecoveryAddress';
import { bare, get, post, put } from './operation';

/**
 * Signed changes come in pairs. getRecoverHash takes token, address and deadline, and
 * createRecovery takes the same three plus the signature; getRecoveryAddressChangeHash and
 * updateRecoveryAddress share to and deadline in the same way. Keep the deadline identical in both
 * calls, since the hash was requested for that value.
 */
export const accountOperations = {
  createAuthToken: put<CustodyBearerPayload, { token: AuthToken }>('/v2/auth'),
  deleteAuthToken: bare.del('/v2/auth'),
  signRecoveryTransactionHash: get('/sign-recovery-transaction-hash'),
  allowSponsoredRegistration: put('/v2/allow-sponsored-registration'),
  approveRecoveryTransaction: put('/v2/approve-recovery-transaction'),
  getCustodyAddress: get('/v2/custody-address'),
  denyRecoveryTransaction: put('/v2/deny-recovery-transaction'),
  initiateMagicLink: post('/v2/magic-link'),
  completeMagicLink: post('/v2/magic-link-complete'),
  getAuthenticatedUser: bare.get('/v2/me'),
  submitSignedMessageData: put('/v2/submit-signed-message-data'),
  getRecoveryAddress: bare.get<{ recoveryAddress: RecoveryAddress }>('/v2/recovery-address'),
  updateRecoveryAddress: put<
    { to: string; deadline: number; signature: string },
    { recoveryAddressChangeId: string }
  >('/v2/recovery-address'),
  getRecoveryAddressChangeHash: get<{ to: string; deadline: number }, { approveMessageHash: `0x${string}` }>(
    '/v2/recovery-address-change-hash',
    {
      deadline: 'number',
    },
  ),
  getRecoveryAddressChange: get<
    { recoveryAddressChangeId: string },
    { recoveryAddressChange: RecoveryAddressChange }
  >('/v2/recovery-address-changes'),
  initiateRecovery: post<{ email: string }>('/v2/initiate-recovery'),
  getRecoverHash: get<{ token: string; address: string; deadline: number }, { hash: `0x${string}` }>(
    '/v2/recover-hash',
    { deadline: 'number' },
  ),
  getRecovery: get<{ id?: string; address?: string; deadline?: number }, { recovery: Recovery }>(
    '/v2/recoveries',
    { deadline: 'number' },
  ),
  createRecovery: post<
    { token: string; address: string; deadline: number; signature: string },
    { recovery: Recovery }
  >('/v2/recoveries'),
  getSiweNonce: bare.get('/v2/get-siwe-nonce'),
  requestAccountDelete: bare.post('/v2/request-account-delete'),
  setupAdvancedProtection: put<{ enabled: boolean; authRequest: CustodyBearerPayload }>(
    '/v2/setup-advanced-protection',
  ),
};
