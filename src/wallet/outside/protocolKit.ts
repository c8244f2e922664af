// The Mobile Wallet Protocol's client. Only phones load this file, once an outside wallet is in use.
import {
  configure,
  handleResponse,
  makeRequest,
  WalletMobileSDKEVMProvider,
} from '@coinbase/wallet-mobile-sdk';
import { Platform } from 'react-native';
import { showAlert } from '@/platform/showAlert';
import { storage } from '@/storage/syncStorage';
import { mainnet } from '@/wallet/chains';
import { userRejectedError } from '@/wallet/providerErrors';
import type { ProtocolClient, ProtocolSettings } from './protocol';

let configuredHost: string | undefined;

/** Says why the wallet app doesn't open, once something needs it. */
const unreachableClient = (name: string): ProtocolClient => {
  const refuse = async () => {
    // A page that asks in a loop gets its answer, and with it the next alert, once this one is closed.
    await new Promise<void>(close =>
      showAlert(`Close and reopen Brimlark to use ${name}`, '', [{ text: 'OK', onPress: close }]),
    );
    throw userRejectedError();
  };
  const request = async ({ method }: { method: string }) => (method === 'eth_accounts' ? [] : refuse());
  return {
    makeRequest: refuse,
    provider: { request, on: () => {}, chainId: '0x1', connected: false, disconnect: () => {} },
  };
};

/** On iOS the provider crashes the app unless the kit was configured first. */
export const openClient = (settings: ProtocolSettings): ProtocolClient => {
  const { name, callbackUrl, hostUrl, hostPackageName } = settings;
  configuredHost ??= hostUrl;
  // There, the kit keeps to the wallet app that it was first configured for, and would open that one.
  if (Platform.OS === 'ios' && hostUrl !== configuredHost) return unreachableClient(name);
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
