// First of all what Expo brings: the web standards that phones lack, and the loader of later parts.
import 'expo';
import '@/platform/randomSource';
import { enableScreens } from 'react-native-screens';
import { loadFonts } from '@/components/theme/fonts';
import { logInDevOnly } from '@/errors/devLog';
import { holdHiddenScreens } from '@/platform/holdHiddenScreens';
import { keepToPhoneWidth } from '@/platform/keepToPhoneWidth';
import { amplitudeApiKey, datadogClientToken, serverConfiguration, statsigApiKey } from '@/settings';
import { keepSplash } from '@/state/Splash';
import { initAmplitude } from './initAmplitude';
import { initDebugTools } from './initDebugTools';
import { initLogBox } from './initLogBox';
import { initTimeFormatLocale } from './initTimeFormatLocale';

const reportSettings = () => {
  const { baseApiUrl, registryProxyAddress } = serverConfiguration;
  // biome-ignore lint/suspicious/noConsole: the first thing to know about any running build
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
// While the rest of the app is read: no text is drawn without them.
void loadFonts();
keepToPhoneWidth();
holdHiddenScreens();
initDebugTools();
initLogBox();
reportSettings();
initAmplitude();
initTimeFormatLocale();
// Without its freezing of hidden screens: React draws two frozen ones anew without end.
enableScreens(true);
