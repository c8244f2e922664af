/*
 * Exposes a single API endpoint as a write hook.
 */
import { defineWrite, endpoint } from '@/api/cache/write';

export const usePutBrimlarkWalletAddress = defineWrite({ call: endpoint('putBrimlarkWalletAddress') });
