import { randomUUID } from 'expo-crypto';

/** Sent with a write that must take effect once, however often it arrives. */
export const generateIdempotencyKey = () => randomUUID();
