/*
 * Chooses the wallet service for the running build: local builds get the in-memory one and mount
 * nothing, while others need the vendor's loader or the promise rejects.
 */
import { isLocalBuild } from '@/settings';
import type { EthereumRpc } from '@/wallet/rpc/createEthereumRpc';
import { createLocalService } from './localService';
import type { MountServiceHost, WalletService } from './service';
import { loadVendorService } from './vendorServiceLoader';

export const loadWalletService = async (
  getRpc: () => EthereumRpc,
  mount: MountServiceHost,
): Promise<WalletService> => {
  if (isLocalBuild) return createLocalService(getRpc);
  if (!loadVendorService) throw new Error('[EmbeddedWallet] not available in this build');
  return loadVendorService(mount);
};
