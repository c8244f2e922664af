import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';

/** Prevents another app's sign-in message from being replayed as a bearer token. */
export const custodyBearerTitle = 'Vellomire custody request';

export const custodyBearerText = ({ issuedAt, expiresAt, nonce }: CustodyBearerPayload) =>
  [custodyBearerTitle, `issued: ${issuedAt}`, `expires: ${expiresAt}`, `nonce: ${nonce}`].join('\n');

/** In seconds. */
export type UsernameProof = { name: string; timestamp: number; owner: `0x${string}` };

export const usernameProofDomain = { name: 'Vellomire user name proof', version: '1', chainId: 1 } as const;

/** The typed data that an account signs to claim a username, as the name registry verifies it. */
export const usernameProofTypedData = ({ name, timestamp, owner }: UsernameProof) =>
  ({
    domain: usernameProofDomain,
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
