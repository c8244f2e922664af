import type { Ref } from 'react';

export type WebViewCacheHandle = { clear: () => void };

/** A browser lets no page clear what other sites have stored. */
export const WebViewCache = (_: { ref: Ref<WebViewCacheHandle> }) => null;
