import { isLocalBuild } from '@/settings';
import type { EthereumRpc } from '@/wallet/rpc/createEthereumRpc';
import { createLocalService } from './localService';
import type { MountServiceHost, WalletService } from './service';
import { loadVendorService } from './vendorServiceLoader';

/** False in a release without the vendor's keys: real money must never end up behind the stand-in. */
export const isEmbeddedWalletAvailable = isLocalBuild || !!loadVendorService;

export const loadWalletService = async (
  getRpc: () => EthereumRpc,
  mount: MountServiceHost,
): Promise<WalletService> => {
  if (isLocalBuild) return createLocalService(getRpc);
  if (!loadVendorService) throw new Error('[EmbeddedWallet] not available in this build');
  return loadVendorService(mount);
};
