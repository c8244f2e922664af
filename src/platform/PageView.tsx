import { useImperativeHandle, useRef, useState } from 'react';
import { Platform } from 'react-native';
import { WebView } from 'react-native-webview';
import { originOf } from '@/utilities/hostOf';
import { deliveryScript } from './deliveryScript';
import { fromServedUrl, toServedUrl } from './localSites';
import { openAddress } from './openAddress';
import { isPageAddress, isWebAddress } from './openableAddress';
import type { PageViewProps } from './pageViewProps';
import { refuseSystemOnlyLink } from './systemOnlyLinks';
import { forwardingScript, postingScript } from './windowMessageScripts';

/** Android hands the link of a new window to the system, whatever its scheme. iOS follows it inside the page. */
const openWindow = ({ nativeEvent }: { nativeEvent: { targetUrl: string } }) =>
  void openAddress(nativeEvent.targetUrl, isWebAddress).catch(() => {});

/** Shows an outside web page and exchanges messages with it. */
export const PageView = ({
  ref,
  url,
  title,
  backgroundColor,
  debug = false,
  onMessage,
  onLoad,
  onLoadEnd,
  renderFailure,
  onFailure,
  forwardsWindowMessages,
}: PageViewProps) => {
  const webView = useRef<WebView<object>>(null);
  const [restarts, setRestarts] = useState(0);
  const reload = () => webView.current?.reload();

  useImperativeHandle(ref, () => ({
    reload,
    send: ({ domEvent, windowMessage, ...delivery }) => {
      const origin = originOf(toServedUrl(delivery.origin));
      webView.current?.injectJavaScript(
        domEvent ? deliveryScript({ origin, domEvent }) : postingScript(origin, windowMessage),
      );
    },
  }));

  return (
    <WebView<object>
      key={restarts}
      ref={webView}
      source={{ uri: toServedUrl(url) }}
      accessibilityLabel={title}
      style={{ backgroundColor }}
      onMessage={({ nativeEvent }) =>
        onMessage({ url: fromServedUrl(nativeEvent.url), data: nativeEvent.data })
      }
      // The web view hands whatever is not on this list to the system, without a tap.
      originWhitelist={['*']}
      // iOS may follow a tapped link to the app's site out of the page and back into the app.
      onShouldStartLoadWithRequest={({ url: next }) => isPageAddress(next) && !refuseSystemOnlyLink(next)}
      onOpenWindow={Platform.OS === 'android' ? openWindow : undefined}
      onLoad={onLoad}
      onLoadEnd={onLoadEnd}
      onError={onFailure}
      renderError={renderFailure && (() => renderFailure(reload))}
      // The system ends a page that takes too much memory, or while the app is in the background. It would stay blank, and
      // on Android its view can't load anything again.
      onContentProcessDidTerminate={reload}
      onRenderProcessGone={() => setRestarts(count => count + 1)}
      injectedJavaScript={forwardsWindowMessages ? forwardingScript(originOf(toServedUrl(url))) : undefined}
      userAgent="brimlark"
      domStorageEnabled
      geolocationEnabled={false}
      allowsInlineMediaPlayback
      mediaPlaybackRequiresUserAction={false}
      webviewDebuggingEnabled={debug}
      cacheEnabled={!debug}
      cacheMode={debug ? 'LOAD_NO_CACHE' : 'LOAD_DEFAULT'}
      decelerationRate="normal"
      nestedScrollEnabled
      setBuiltInZoomControls={false}
      setDisplayZoomControls={false}
      textZoom={100}
      bounces={false}
      overScrollMode="never"
    />
  );
};
