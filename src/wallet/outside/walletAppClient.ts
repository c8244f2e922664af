import { Linking } from 'react-native';
import type { ProtocolClient, ProtocolSettings } from './protocol';

let kit: typeof import('./protocolKit') | undefined;

export const isWalletAppInstalled = (protocol: string) => Linking.canOpenURL(protocol).catch(() => false);

export const openProtocolClient = async (settings: ProtocolSettings): Promise<ProtocolClient> => {
  kit = await import('./protocolKit');
  return kit.openClient(settings);
};

/** Whether the link was a wallet app's answer. None is awaited before the client has loaded. */
export const handleWalletAppResponse = (link: string) => {
  try {
    return !!kit?.consumeResponse(link);
  } catch {
    return false;
  }
};
