import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
import { originOf } from '@/utilities/hostOf';
import { fromServedUrl, toServedUrl } from './localSites';
import type { PageViewProps } from './pageViewProps';

/** Notably absent: navigating the app's own window. */
const permissions = 'allow-scripts allow-forms allow-popups';

/** Shows an outside web page and exchanges messages with it. */
export const PageView = ({
  ref,
  url,
  title,
  backgroundColor,
  onMessage,
  onLoad,
  onLoadEnd,
  renderFailure,
  onFailure,
  onRestart,
}: PageViewProps) => {
  const iframe = useRef<HTMLIFrameElement>(null);
  // A frame of another origin can't be told to reload, so it is replaced.
  const [loads, setLoads] = useState(0);
  // The only failure that can be noticed: a frame doesn't tell whether its page has loaded.
  const [isOffline, setIsOffline] = useState(!navigator.onLine);
  const source = toServedUrl(url);
  const loaded = useRef<HTMLIFrameElement>(null);
  const reload = () => {
    onRestart?.();
    setIsOffline(!navigator.onLine);
    setLoads(count => count + 1);
  };

  useImperativeHandle(ref, () => ({
    reload,
    send: ({ origin, windowMessage }) =>
      iframe.current?.contentWindow?.postMessage(windowMessage, originOf(toServedUrl(origin))),
  }));

  const receive = useEffectEvent(({ source: sender, origin, data }: MessageEvent) => {
    // Frames inside the page, and windows that it opened, can post here too.
    if (sender && sender === iframe.current?.contentWindow) onMessage({ url: fromServedUrl(origin), data });
  });
  useEffect(() => {
    const listener = (event: MessageEvent) => receive(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);

  const reportOffline = useEffectEvent(() => onFailure?.());
  const reloadNow = useEffectEvent(reload);
  useEffect(() => {
    if (!isOffline) return;
    reportOffline();
    const listener = () => reloadNow();
    window.addEventListener('online', listener);
    return () => window.removeEventListener('online', listener);
  }, [isOffline]);

  if (isOffline && renderFailure) return renderFailure(reload);
  return (
    <iframe
      key={loads}
      ref={iframe}
      src={source}
      title={title}
      // With the app's own origin, a page could read the app's storage.
      sandbox={originOf(source) === location.origin ? permissions : `${permissions} allow-same-origin`}
      allow="autoplay; clipboard-write"
      onLoad={() => {
        if (loaded.current === iframe.current) onRestart?.();
        loaded.current = iframe.current;
        onLoad?.();
        onLoadEnd?.();
      }}
      style={{ flex: 1, width: '100%', border: 0, backgroundColor }}
    />
  );
};
