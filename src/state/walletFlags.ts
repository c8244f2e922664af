import { useStoredBoolean, useStoredString } from '@/storage/syncStorage';

// The wallet's debug flags. Each returns the stored value and its setter.

export const useWalletForceShowRewards = () => useStoredBoolean('wallet-force-show-rewards');
export const useWalletForceGeoRestricted = () => useStoredBoolean('wallet-force-geo-restricted');
export const useWalletAltDataProvider = () => useStoredBoolean('wallet-alt-data-provider');

/** For admins, the wallet screen shows this address read-only. */
export const useWalletAddressOverwrite = () => useStoredString('wallet-address-overwrite');
