import { env } from '@/settings';

/** An entry's key, which differs between environments so that a development build never touches production data. */
export const storageKey = (nameOrKey: string, environment = env) =>
  nameOrKey.replace(/-dev$/, '') + (environment === 'development' ? '-dev' : '');

export const versionStorageKey = storageKey('version');
export const deviceStorageKey = storageKey('device');
export const isAnalyticsEnabledKey = storageKey('analytics-enabled');
export const dataSaverModeKey = storageKey('data-saver-mode');
export const downloadUpdatesOnCellularKey = storageKey('download-updates-on-cellular');
export const deviceTokenStorageKey = storageKey('device-token');
export const lastEnsuredUpToDateDeviceTokenAtKey = storageKey('last-ensured-up-to-date-device-token-at');
export const contactsStorageKey = storageKey('contacts');
export const contactsNextUploadCursorStorageKey = storageKey('contacts-next-upload-cursor');
export const updateLocationEnabledKey = storageKey('update-location-enabled');
export const lastKnownLocationInfoKey = storageKey('last-known-location');
export const recentDirectQuibReactionsKey = storageKey('recent-direct-quib-reactions');
export const syncChannelIdKey = storageKey('sync-channel-id');
export const missingPrivateKeyCountKey = storageKey('missing-private-key-count');
export const missingMnemonicCountKey = storageKey('missing-mnemonic-count');
export const startedPurchasesKey = storageKey('started-in-app-purchases');
export const recordedPurchaseKey = storageKey('recorded-in-app-purchase');
/** Set for a custody address whose registration is paid for, though it may have failed since. */
export const paidRegistrationKey = (address: string | undefined) =>
  `${storageKey('paid-registration')}:${address}`;
/** When the device last sent a registration that wasn't refused. */
export const registrationSentAtKey = storageKey('registration-sent-at');
/**
 * The address of an account that was registered here, or may have been recovered, and whose phrase nobody has been
 * offered since.
 */
export const unsavedAccountKey = storageKey('unsaved-account');
/** The address of the last key that was made here for a recovery rather than a sign-up. */
export const recoveryAddressKey = storageKey('recovery-address');
export const signedOutAddressKey = storageKey('signed-out-address');
export const locationChangePromptKey = storageKey('location-change-prompt');

// Secure items.
export const privateKeyV1StorageKey = storageKey('private-key');
export const privateKeyV2StorageKey = storageKey('private-key-v2');
export const mnemonicStorageKey = storageKey('mnemonic');
export const custodyAddressStorageKey = storageKey('custody-address');
export const authTokenStorageKey = storageKey('auth-token');
export const formerDevicesStorageKey = storageKey('former-devices');
export const recoveryIdStorageKey = storageKey('recovery-id');
export const keyStoreStorageKey = storageKey('key-store');
export const passkeysStorageKey = storageKey('passkeys');
export const userDismissedPasskeysKey = storageKey('user-dismissed-passkeys');
