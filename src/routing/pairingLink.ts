import { Platform } from 'react-native';
import { isLocalBuild, serverConfiguration } from '@/settings';
import { base64ToBase64Url } from '@/utilities/base64Url';

export const loginChannelIdParam = 'channel-id';
export const loginKeyParam = 'key';

/** A phone opens the app for links to the API's host. In a browser, a local backend may not serve the app. */
const getOrigin = () =>
  isLocalBuild && Platform.OS === 'web' ? location.origin : serverConfiguration.baseApiUrl;

/** The link in a new phone's code. Its key reaches the other phone by camera, where the relay can't replace it. */
export const buildPairingLink = ({
  channelId,
  base64PublicKey,
}: {
  channelId: string;
  base64PublicKey: string;
}) => {
  const query = new URLSearchParams({
    [loginChannelIdParam]: channelId,
    [loginKeyParam]: base64ToBase64Url(base64PublicKey),
  });
  return `${getOrigin()}/deeplinks/login-mobile?${query}`;
};
