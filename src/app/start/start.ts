// Must come first: Expo installs the web polyfills and the loader for lazy chunks.
import 'expo';
import '@/platform/randomSource';
import { enableScreens } from 'react-native-screens';
import { loadFonts } from '@/components/theme/fonts';
import { logInDevOnly } from '@/errors/devLog';
import { keepToPhoneWidth } from '@/platform/keepToPhoneWidth';
import { preserveHiddenScreenLayout } from '@/platform/preserveHiddenScreenLayout';
import { amplitudeApiKey, datadogClientToken, serverConfiguration, statsigApiKey } from '@/settings';
import { keepSplash } from '@/state/Splash';
import { initAmplitude } from './initAmplitude';
import { initDebugTools } from './initDebugTools';
import { initLogBox } from './initLogBox';
import { initTimeFormatLocale } from './initTimeFormatLocale';

const reportSettings = () => {
  const { baseApiUrl, registryProxyAddress } = serverConfiguration;
  // biome-ignore lint/suspicious/noConsole: identifies the servers of a running build
  console.info(`Servers: ${baseApiUrl}, registry proxy ${registryProxyAddress}`);

  const keys = {
    'product analytics': amplitudeApiKey,
    monitoring: datadogClientToken,
    experiments: statsigApiKey,
  };
  const withoutKey = Object.entries(keys).flatMap(([service, key]) => (key ? [] : service));
  if (withoutKey.length) logInDevOnly(`Off, for want of their keys: ${withoutKey.join(', ')}`);
};

keepSplash();
// Load the fonts while the rest of the app is evaluated; no text renders without them.
void loadFonts();
keepToPhoneWidth();
preserveHiddenScreenLayout();
initDebugTools();
initLogBox();
reportSettings();
initAmplitude();
initTimeFormatLocale();
// Screen freezing stays off: two frozen screens cause an endless render loop.
enableScreens(true);
