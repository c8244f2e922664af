import { Linking, Platform } from 'react-native';
import { trackError } from '@/errors/trackError';
import { appStoreUrl, downloadUrl, playStoreUrl, webHost } from '@/settings';

const imageExtensions = ['.gif', '.jpeg', '.jpg', '.png', '.svg', '.webp'];

export const isAbsoluteUrl = (text: string) => /^https?:\/\//i.test(text);

export const parseUrl = (text: string): URL | undefined => {
  if (!isAbsoluteUrl(text)) return undefined;
  try {
    return new URL(text);
  } catch (error) {
    trackError(error);
    return undefined;
  }
};

/** The parsed URL if it is on the app's own web host, excluding subdomains. */
export const getBrimlarkParsedUrl = (text: string) => {
  const url = parseUrl(text);
  return url?.host.toLowerCase() === webHost ? url : undefined;
};

const hasExtension = (text: string, extensions: readonly string[]) => {
  const pathname = parseUrl(text.toLowerCase())?.pathname;
  return pathname !== undefined && extensions.some(extension => pathname.endsWith(extension));
};

export const hasImageExtension = (text: string) => hasExtension(text, imageExtensions);

export const truncateMiddle = (text: string) =>
  text.length <= 35 ? text : `${text.slice(0, 20)}...${text.slice(-10)}`;

/** The display form of a web link: its host and the start of the rest. */
export const truncateURLForFeeds = ({ url }: { url: string }) => {
  if (!URL.canParse(url)) return url;
  const { protocol, host, pathname, search, hash } = new URL(url);
  if (protocol !== 'http:' && protocol !== 'https:') return url;
  const tail = `${pathname === '/' ? '' : pathname}${search}${hash}`;
  return tail.length <= 15 ? host + tail : `${host}${tail.slice(0, 13)}...`;
};

/** Opens the app's page in the system settings; a no-op in browsers. */
export const openBrimlarkSettings = async () => {
  if (Platform.OS !== 'web') await Linking.openSettings();
};

export const openBrimlarkAppDownload = () =>
  Linking.openURL(Platform.select({ ios: appStoreUrl, android: playStoreUrl, default: downloadUrl }));
