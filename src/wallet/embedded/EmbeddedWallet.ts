import { createContext, use } from 'react';
import { forwarded } from '@/utilities/forwardedContexts';
import type { WalletAdapter } from '@/wallet/adapter';
import { useRootEmbeddedWallet } from './RootEmbeddedWallet';

/** In a dry run, requests are scanned and shown but can't be approved. */
export type DryRunControls = {
  dryRunMode: boolean;
  setDryRunMode: (isOn: boolean) => void;
  debugBlockNumber?: number;
  setDebugBlockNumber: (blockNumber: number) => void;
};

export const EmbeddedWalletContext = forwarded(
  createContext<(WalletAdapter & DryRunControls) | undefined>(undefined),
);

/**
 * The embedded wallet. Inside a `ConnectedWalletProvider` its requests wait for review; elsewhere it is the root
 * adapter, whose provider must never be handed to an outside party.
 */
export const useEmbeddedWallet = (): WalletAdapter & Partial<DryRunControls> => {
  const root = useRootEmbeddedWallet();
  return use(EmbeddedWalletContext) ?? root;
};
