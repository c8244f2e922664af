import { type Ref, useState } from 'react';
import { WebView, type WebViewProps } from 'react-native-webview';

type LastingWebViewProps = WebViewProps & { ref?: Ref<WebView<object>> };

/**
 * The system ends the process of all web views when it needs memory, or when one page takes too much. On Android a view
 * can't load anything from then on, so another one takes its place.
 */
const LastingWebView = (props: LastingWebViewProps) => {
  const [restarts, setRestarts] = useState(0);
  return (
    <WebView<object>
      key={restarts}
      {...props}
      onRenderProcessGone={event => {
        setRestarts(count => count + 1);
        props.onRenderProcessGone?.(event);
      }}
    />
  );
};

// The wallet service's kit imports it in place of the library's own (see metro.config.js).
export default LastingWebView;
