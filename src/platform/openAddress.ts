import { openBrowserAsync } from 'expo-web-browser';
import { Linking, Platform } from 'react-native';
import { webHost } from '@/settings';
import { isOpenableAddress, isWebAddress } from './openableAddress';

/** Android hands the pages of the app's own site back to the app, whether it has a screen for them or not. */
const wouldComeBack = (address: string) =>
  Platform.OS === 'android' && isWebAddress(address) && new URL(address).host === webHost;

/**
 * Hands an address to the system: its browser, its mail app, or this app for its own links. An address that may
 * not be opened does nothing and gives false.
 */
export const openAddress = async (address: string) => {
  if (!isOpenableAddress(address)) return false;
  if (wouldComeBack(address)) return openInAppBrowser(address);
  await Linking.openURL(address);
  return true;
};

/** Opens a web page over the app and resolves when it is closed again; any other address does nothing. */
export const openInAppBrowser = async (address: string) => {
  if (!isWebAddress(address)) return false;
  await openBrowserAsync(address);
  return true;
};
