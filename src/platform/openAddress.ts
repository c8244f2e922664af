import { openBrowserAsync } from 'expo-web-browser';
import { Linking } from 'react-native';
import { isOpenableAddress, isWebAddress } from './openableAddress';

/**
 * Hands an address to the system: its browser, its mail app, or this app for its own links. An address that may
 * not be opened does nothing and gives false.
 */
export const openAddress = async (address: string) => {
  if (!isOpenableAddress(address)) return false;
  await Linking.openURL(address);
  return true;
};

/** Opens a web page over the app and resolves when it is closed again; any other address does nothing. */
export const openInAppBrowser = async (address: string) => {
  if (!isWebAddress(address)) return false;
  await openBrowserAsync(address);
  return true;
};
