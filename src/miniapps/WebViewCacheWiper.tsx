import { createContext, type PropsWithChildren, use, useEffect, useRef, useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { logInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { WebViewCache, type WebViewCacheHandle } from '@/platform/WebViewCache';
import { storage } from '@/storage/syncStorage';

/** Stored, because the sign-out may come after a restart. */
const dirtyKey = 'web-view-cache-dirty';

const SetDirtyContext = createContext(() =>
  logInDevOnly('[WebViewCacheWiper] setDirty called outside of provider'),
);

const wipe = (cache: WebViewCacheHandle | null) => {
  if (!cache) return logInDevOnly('[WebviewCacheWiper] clearCache is not defined');
  try {
    cache.clear();
    storage.delete(dirtyKey);
    logInDevOnly('[WebviewCacheWiper] cleared WebView cache');
  } catch (cause) {
    trackError(new Error(`Failed to clear WebView cache.\n${cause}`, { cause }));
  }
};

const Wiper = () => {
  const { addOnSignOutListener } = useWallet();
  const cache = useRef<WebViewCacheHandle>(null);
  useEffect(() => addOnSignOutListener(async () => wipe(cache.current)), [addOnSignOutListener]);
  return <WebViewCache ref={cache} />;
};

/** Clears what mini apps have stored on the phone when the user signs out. */
export const WebViewCacheWiperProvider = ({ children }: PropsWithChildren) => {
  const [isDirty, setIsDirty] = useState(() => !!storage.getBoolean(dirtyKey));
  const setDirty = () => {
    storage.set(dirtyKey, true);
    setIsDirty(true);
  };
  return (
    <SetDirtyContext value={setDirty}>
      {children}
      {isDirty && <Wiper />}
    </SetDirtyContext>
  );
};

/** For components that show an outside page. */
export const useMarkWebViewCacheDirty = () => {
  const setDirty = use(SetDirtyContext);
  useEffect(() => setDirty(), [setDirty]);
};
