/** Proves possession of the custody key for one request: signed by it, and sent along unchanged. Times in milliseconds. */
export type CustodyBearerPayload = { issuedAt: number; expiresAt: number; nonce: string };
