import { dismissBrowser, openBrowserAsync, type WebBrowserOpenOptions } from 'expo-web-browser';
import { Linking, Platform } from 'react-native';
import { webHost } from '@/settings';
import { isOpenableAddress, isWebAddress } from './openableAddress';
import { refuseSystemOnlyLink } from './systemOnlyLinks';

/** Android routes the app's own URLs back to the app, even those it has no screen for. */
const wouldReopenApp = (address: string) =>
  Platform.OS === 'android' && isWebAddress(address) && new URL(address).host === webHost;

/**
 * Opens a URL with the system: the browser, the mail app, or this app for its own links. Returns false for a
 * disallowed URL, and for a link that only the system may open.
 */
export const openAddress = async (address: string, isAllowed = isOpenableAddress) => {
  if (!isAllowed(address) || refuseSystemOnlyLink(address)) return false;
  if (wouldReopenApp(address)) return openInAppBrowser(address);
  // The system may read the host of a malformed URL in another way than the checks did.
  await Linking.openURL(new URL(address).href);
  return true;
};

/** Opens a web page in the in-app browser and resolves when it closes; other URLs are ignored. */
export const openInAppBrowser = async (address: string, options?: WebBrowserOpenOptions) => {
  if (!isWebAddress(address) || refuseSystemOnlyLink(address)) return false;
  await openBrowserAsync(address, options);
  return true;
};

/** Only iOS can close its in-app browser, and it rejects when none is open. */
export const dismissInAppBrowser = async () => {
  if (Platform.OS === 'ios') await dismissBrowser().catch(() => {});
};
