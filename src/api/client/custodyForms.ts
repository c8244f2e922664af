import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';

/** The first line prevents another app's sign-in message from being replayed as a bearer token. */
export const custodyBearerText = ({ issuedAt, expiresAt, nonce }: CustodyBearerPayload) =>
  ['Vellomire custody request', `issued: ${issuedAt}`, `expires: ${expiresAt}`, `nonce: ${nonce}`].join('\n');

/** In seconds. */
export type UsernameProof = { name: string; timestamp: number; owner: `0x${string}` };

/** The typed data that an account signs to claim a username, as the name registry verifies it. */
export const usernameProofTypedData = ({ name, timestamp, owner }: UsernameProof) =>
  ({
    domain: { name: 'Vellomire user name proof', version: '1', chainId: 1 },
    types: {
      UsernameProof: [
        { name: 'name', type: 'string' },
        { name: 'timestamp', type: 'uint256' },
        { name: 'owner', type: 'address' },
      ],
    },
    primaryType: 'UsernameProof',
    message: { name, timestamp: BigInt(timestamp), owner },
  }) as const;
