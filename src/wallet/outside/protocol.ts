import { webOrigin } from '@/settings';
import type { EthereumProvider } from '@/wallet/adapter';

export type WalletAction = { method: string; params: object; optional: false };

type ActionAccount = { chain: string; networkId: number; address: string };

/** `result` is JSON text. */
export type ActionResult = {
  result?: string | null;
  errorCode?: number | null;
  errorMessage?: string | null;
};

export type ProtocolSettings = {
  /** The wallet app's. */
  name: string;
  callbackUrl: string;
  hostUrl: string;
  hostPackageName: string;
};

/** What the adapter needs of the Mobile Wallet Protocol's client. */
export type ProtocolClient = {
  makeRequest: (actions: WalletAction[], account?: ActionAccount) => Promise<ActionResult[]>;
  provider: Pick<EthereumProvider, 'request' | 'on'> & {
    readonly selectedAddress?: string;
    readonly chainId: string;
    readonly connected: boolean;
    disconnect: () => unknown;
  };
};

/** The link that a wallet app opens to answer. */
export const callbackUrl = `${webOrigin}/wsegue`;
