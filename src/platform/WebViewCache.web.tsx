/** A browser lets no page clear what other sites have stored. */
export const WebViewCache = (_: { onReady: (clear: () => void) => void }) => null;
