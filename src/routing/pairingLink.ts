import { serverConfiguration } from '@/settings';
import { base64ToBase64Url } from '@/utilities/base64Url';

export const loginChannelIdParam = 'channel-id';
export const loginKeyParam = 'key';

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
  return `${serverConfiguration.baseApiUrl}/deeplinks/login-mobile?${query}`;
};
