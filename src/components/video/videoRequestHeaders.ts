import { webOrigin } from '@/settings';

/** Sent with every video that is loaded. */
export const videoRequestHeaders = { headers: { Referer: webOrigin } };
