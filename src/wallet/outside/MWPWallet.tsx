/*
 * Offers a wallet outside this app as a WalletAdapter through a context. The wallet's store drives
 * the renders: a config makes it initialized, an address makes it connected.
 */
import { useEffect, useState } from 'react';
import { trackError } from '@/errors/trackError';
import { noteLeftover } from '@/storage/leftovers';
import { createStateContext } from '@/utilities/createStateContext';
import { useStore } from '@/utilities/store';
import type { WalletAdapter } from '@/wallet/adapter';
import { useWhenAppIsQuiet } from '@/wallet/useWhenAppIsQuiet';
import { createOutsideWallet } from './createOutsideWallet';
import { isWalletAppInstalled, openProtocolClient } from './walletAppClient';

const useOutsideWallet = (): WalletAdapter => {
  // The initializer keeps one wallet across renders; a new one each time would lose its state.
  const [{ state, operations, restoreSession }] = useState(() =>
    createOutsideWallet({ openProtocolClient, isWalletAppInstalled }),
  );
  const { config, address, chainId } = useStore(state);

  // Nobody awaits the restoring, so its failure is caught here.
  useWhenAppIsQuiet(!!config, () => void restoreSession().catch(trackError), config);
  useEffect(() => {
    if (address) noteLeftover('outside-wallet');
  }, [address]);

  return {
    ...operations,
    type: config?.type,
    name: config?.name,
    address,
    chainId,
    isInitialized: !!config,
    isConnected: !!address,
  };
};

export const [MWPWalletProvider, useMWPWallet] = createStateContext<WalletAdapter | null>(
  useOutsideWallet,
  null,
);
