import type { ReactNode } from 'react';
import type { Address } from 'viem';
import type { Store } from '@/utilities/store';
import type { EthereumProvider } from '@/wallet/adapter';

export const keyRecoveryMethod = 'recovery-encryption-key';

export type Recovery =
  { recoveryMethod: typeof keyRecoveryMethod; recoveryKey: string } | { recoveryMethod: 'privy' };

/** `chainId` has a namespace, as in "eip155:10". */
export type ServiceAccount = { address: Address; chainId?: string; recoveryMethod: string };

/** `createdAt` is in milliseconds. */
export type ServiceUser = { id: string; createdAt: number; wallet?: ServiceAccount };

export type ServiceProvider = Pick<EthereumProvider, 'request'>;

export type ServiceState = {
  user?: ServiceUser;
  status:
    | 'disconnected'
    | 'connecting'
    | 'reconnecting'
    | 'connected'
    | 'needs-recovery'
    | 'creating'
    | 'not-created'
    | 'error';
  error?: string;
};

/** All that the app needs of the service that holds the embedded wallet. */
export type WalletService = {
  state: Store<ServiceState>;
  /** Refreshes the login; rejects when nobody is logged in. */
  getCurrentUser: () => Promise<ServiceUser>;
  /** Resolves to the nonce for the sign-in message. */
  startLogin: (address: Address) => Promise<string>;
  finishLogin: (login: { address: Address; message: string; signature: string }) => Promise<ServiceUser>;
  logout: () => Promise<void>;
  createWallet: (recovery: Recovery) => Promise<ServiceUser>;
  /** For the logged-in user's wallet. Without the key it rejects on a device that hasn't recovered the wallet. */
  getProvider: (recoveryKey?: string) => Promise<ServiceProvider>;
  isRecoveryNeeded: (error: unknown) => boolean;
  setRecoveryKey: (recoveryKey: string) => Promise<void>;
};

/** The vendor's kit only works while its own component is mounted. */
export type MountServiceHost = (host: ReactNode) => void;
