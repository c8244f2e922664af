/*
 * Starts product analytics in production builds that have a key, sending events through the app's
 * own API server.
 */
import { productAnalytics } from '@/platform/productAnalytics';
import { amplitudeApiKey, isProd, serverConfiguration } from '@/settings';

/** Development builds send no analytics. */
export const initAmplitude = () => {
  if (!isProd || !amplitudeApiKey) return;
  productAnalytics.start({
    apiKey: amplitudeApiKey,
    serverUrl: `${serverConfiguration.baseApiUrl}/v2/amp/api2/2/httpapi`,
  });
};
