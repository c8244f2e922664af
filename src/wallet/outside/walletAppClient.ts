import { Linking } from 'react-native';
import { callbackUrl, type ProtocolClient, type ProtocolSettings } from './protocol';

let kit: typeof import('./protocolKit') | undefined;

export const isWalletAppInstalled = (protocol: string) => Linking.canOpenURL(protocol).catch(() => false);

export const openProtocolClient = async (settings: ProtocolSettings): Promise<ProtocolClient> => {
  kit = await import('./protocolKit');
  return kit.openClient(settings);
};

/** Whether the link was a wallet app's answer. Nobody may await it any more, but it isn't a profile link either. */
export const handleWalletAppResponse = (link: string) => {
  const isAnswer = link.startsWith(`${callbackUrl}?`);
  try {
    return kit?.consumeResponse(link) || isAnswer;
  } catch {
    return isAnswer;
  }
};
