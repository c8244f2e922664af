import type { Digest } from '@/api/records/ConnectedApps';

export type SignDigest = (digest: Digest) => Promise<string>;

const consentLifetime = 600;

/** When a signature made now expires, in seconds. */
export const newDeadline = () => Math.floor(Date.now() / 1000) + consentLifetime;
