import { useRef } from 'react';
import { Networking, StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';

const emptyPage = { html: '<!DOCTYPE html><html><head></head><body></body></html>' };

/** All web views share one cache, which only a mounted web view can clear. This one is hidden. */
export const WebViewCache = ({ onReady }: { onReady: (clear: () => void) => void }) => {
  const webView = useRef<WebView<object>>(null);
  const clear = () => {
    webView.current?.clearCache(true);
    // Only on Android do web views share this cookie store.
    Networking.clearCookies(() => {});
  };
  return (
    <View style={styles.hidden} aria-hidden>
      <WebView<object> ref={webView} source={emptyPage} onLoadEnd={() => onReady(clear)} />
    </View>
  );
};

const styles = StyleSheet.create({ hidden: { position: 'absolute', bottom: -999, opacity: 0 } });
