import { StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';
import { useCachedOnboardingState } from '@/api/onboarding/onboardingState';
import { challengeHost, webOrigin } from '@/settings';
import { useStoredString } from '@/storage/syncStorage';
import { useOnMount } from '@/utilities/hooks';

const originWhitelist = ['https://*', 'http://*', 'blob:', 'about:blank', 'about:srcdoc', challengeHost];

const styles = StyleSheet.create({ hidden: { width: 0, height: 0 } });

/** Loads the third-party bot check in an invisible web view. */
export const CloudflareTurnstile = () => {
  const { id } = useCachedOnboardingState().result.state;
  const [rendered, setRendered] = useStoredString('turnstileRendered');
  useOnMount(() => setRendered('true'));
  if (!rendered || !id) return null;
  return (
    <View style={styles.hidden} aria-hidden importantForAccessibility="no-hide-descendants">
      <WebView
        source={{ uri: `${webOrigin}/~/cloudflare-challenge/${encodeURIComponent(id)}` }}
        userAgent="brimlark"
        originWhitelist={originWhitelist}
        setSupportMultipleWindows={false}
        geolocationEnabled={false}
        domStorageEnabled
        cacheEnabled
        textZoom={100}
        setBuiltInZoomControls={false}
        overScrollMode="never"
        bounces={false}
        nestedScrollEnabled
      />
    </View>
  );
};
