// The Mobile Wallet Protocol's client. Only phones load this file, once an outside wallet is in use.
import {
  configure,
  handleResponse,
  makeRequest,
  WalletMobileSDKEVMProvider,
} from '@coinbase/wallet-mobile-sdk';
import { storage } from '@/storage/syncStorage';
import { mainnet } from '@/wallet/chains';
import type { ProtocolClient, ProtocolSettings } from './protocol';

/** On iOS the provider crashes the app unless the kit was configured first. */
export const openClient = ({ callbackUrl, hostUrl, hostPackageName }: ProtocolSettings): ProtocolClient => {
  configure({ callbackURL: new URL(callbackUrl), hostURL: new URL(hostUrl), hostPackageName });
  // The kit's own store needs a constructor that the app's storage library no longer has.
  const provider = new WalletMobileSDKEVMProvider({
    chainId: mainnet.id,
    jsonRpcUrl: mainnet.rpcUrls.default.http[0],
    storage,
  });
  return { makeRequest, provider: provider as ProtocolClient['provider'] };
};

export const consumeResponse = (link: string) => handleResponse(new URL(link));
