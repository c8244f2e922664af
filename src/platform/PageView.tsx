import { useImperativeHandle, useRef } from 'react';
import { Platform } from 'react-native';
import type { WebView } from 'react-native-webview';
import { originOf } from '@/utilities/hostOf';
import { deliveryScript } from './deliveryScript';
import LastingWebView from './LastingWebView';
import { fromServedUrl, toServedUrl } from './localSites';
import { openAddress } from './openAddress';
import { isPageAddress, isWebAddress } from './openableAddress';
import type { PageViewProps } from './pageViewProps';
import { refuseSystemOnlyLink } from './systemOnlyLinks';
import { forwardingScript, postingScript, startMessage, startScript } from './windowMessageScripts';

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
  onRestart,
  forwardsWindowMessages,
}: PageViewProps) => {
  const webView = useRef<WebView<object>>(null);
  const reload = () => {
    onRestart?.();
    webView.current?.reload();
  };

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
    <LastingWebView
      ref={webView}
      source={{ uri: toServedUrl(url) }}
      accessibilityLabel={title}
      style={{ backgroundColor }}
      onMessage={({ nativeEvent: { url: sender, data } }) => {
        if (data === startMessage) onRestart?.();
        else onMessage({ url: fromServedUrl(sender), data });
      }}
      injectedJavaScriptBeforeContentLoaded={startScript}
      // The web view hands whatever is not on this list to the system, without a tap.
      originWhitelist={['*']}
      // iOS may follow a tapped link to the app's site out of the page and back into the app.
      onShouldStartLoadWithRequest={({ url: next }) => isPageAddress(next) && !refuseSystemOnlyLink(next)}
      onOpenWindow={Platform.OS === 'android' ? openWindow : undefined}
      onLoad={onLoad}
      onLoadEnd={onLoadEnd}
      onError={onFailure}
      renderError={renderFailure && (() => renderFailure(reload))}
      // On iOS, a page whose process the system has ended would stay blank.
      onContentProcessDidTerminate={reload}
      onRenderProcessGone={onRestart}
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
