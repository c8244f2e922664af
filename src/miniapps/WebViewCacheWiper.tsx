import { type PropsWithChildren, useEffect } from 'react';
import { logInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { WebViewCache } from '@/platform/WebViewCache';
import { noteLeftover, useFormerLeftover } from '@/storage/leftovers';

/** Clears what mini apps have stored on the phone for an account that has signed out. */
export const WebViewCacheWiperProvider = ({ children }: PropsWithChildren) => {
  const [isDirty, forget] = useFormerLeftover('mini-app-data');
  const wipe = (clear: () => void) => {
    try {
      clear();
      forget();
      logInDevOnly('[WebviewCacheWiper] cleared WebView cache');
    } catch (cause) {
      trackError(new Error(`Failed to clear WebView cache.\n${cause}`, { cause }));
    }
  };
  return (
    <>
      {children}
      {isDirty && <WebViewCache onReady={wipe} />}
    </>
  );
};

/** For components that show an outside page. */
export const useMarkWebViewCacheDirty = () => useEffect(() => noteLeftover('mini-app-data'), []);
