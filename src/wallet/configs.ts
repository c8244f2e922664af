/*
 * Describes the wallets a user can choose from and tells whether a string names one of them. The
 * `satisfies` clause demands an entry for each `WalletType`, so a new type without a config
 * doesn't compile.
 */
import * as settings from '@/settings';
import type { OutsideWalletType, WalletConfig, WalletType } from './adapter';

/** In the order of the wallet chooser. */
export const WALLET_CONFIGS = {
  brimlark: { type: 'brimlark', name: 'Brimlark' },
  coinbase: {
    type: 'coinbase',
    name: 'Coinbase Wallet',
    protocol: 'cbwallet://',
    hostUrl: settings.coinbaseWalletHostUrl,
    hostPackageName: settings.coinbaseWalletPackageName,
    installUrls: { android: settings.coinbaseWalletPlayStoreUrl, ios: settings.coinbaseWalletAppStoreUrl },
  },
  rainbow: {
    type: 'rainbow',
    name: 'Rainbow',
    protocol: 'rainbow://',
    hostUrl: settings.rainbowHostUrl,
    hostPackageName: settings.rainbowPackageName,
    installUrls: { android: settings.rainbowPlayStoreUrl, ios: settings.rainbowAppStoreUrl },
  },
} as const satisfies Record<WalletType, WalletConfig>;

/**
 * Only own keys count, so inherited names such as "toString" are not taken for wallet types.
 */
export const isWalletType = (type: string | undefined): type is WalletType =>
  type !== undefined && Object.hasOwn(WALLET_CONFIGS, type);

/** The wallets that are reached over the Mobile Wallet Protocol. */
const mwpWalletTypes: readonly OutsideWalletType[] = ['rainbow', 'coinbase'];

/**
 * False for "brimlark" and for undefined, as neither is in the list.
 */
export const isOutsideWalletType = (type: string | undefined) => mwpWalletTypes.some(known => known === type);
