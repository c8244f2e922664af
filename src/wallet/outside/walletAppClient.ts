import { Linking } from 'react-native';
import { callbackUrl, type ProtocolClient, type ProtocolSettings } from './protocol';

let kit: typeof import('./protocolKit') | undefined;

export const isWalletAppInstalled = (protocol: string) => Linking.canOpenURL(protocol).catch(() => false);

export const openProtocolClient = async (settings: ProtocolSettings): Promise<ProtocolClient> => {
  kit = await import('./protocolKit');
  return kit.openClient(settings);
};

/** Whether the link was a wallet app's answer. */
export const handleWalletAppResponse = (link: string) => {
  // The app was ended while the wallet app was in front. Nobody awaits the answer, and it isn't a profile link.
  if (!kit) return link.startsWith(`${callbackUrl}?`);
  try {
    return kit.consumeResponse(link);
  } catch {
    return false;
  }
};
