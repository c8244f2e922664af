import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';

/** Its first line keeps a sign-in message of another app from ever passing for a bearer. */
export const custodyBearerText = ({ issuedAt, expiresAt, nonce }: CustodyBearerPayload) =>
  ['Vellomire custody request', `issued: ${issuedAt}`, `expires: ${expiresAt}`, `nonce: ${nonce}`].join('\n');

/** In seconds. */
export type UsernameProof = { name: string; timestamp: number; owner: `0x${string}` };

/** What an account signs to claim a user name, in the form that the registry of names checks. */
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
