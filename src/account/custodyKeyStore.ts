import type { Address, Hex } from 'viem';
import { FailedToRestoreWalletError, PrivateKeyOrMnemonicMissingError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { inTurn } from '@/platform/accountTabs';
import {
  getItem,
  getSecureItem,
  readSecureItem,
  removeSecureItem,
  setItem,
  setSecureItem,
  writeSecureItem,
} from '@/storage/items';
import {
  authTokenStorageKey,
  custodyAddressStorageKey,
  missingMnemonicCountKey,
  missingPrivateKeyCountKey,
  mnemonicStorageKey,
  privateKeyV1StorageKey,
  privateKeyV2StorageKey,
  signedOutAddressKey,
  unsavedAccountKey,
} from '@/storage/keys';
import { disownLeftovers } from '@/storage/leftovers';
import { claimStoredData } from '@/storage/storedAccount';
import { storage } from '@/storage/syncStorage';
import { sleep } from '@/utilities/scheduling';
import { type CustodyKey, custodyKeyFromPrivateKey } from './custodyKey';

const tries = 3;
const pauseBetweenTries = 500;

const readCount = (key: string) => getItem<number>({ key, fallback: 0 });

const reportMissingHalf = async (missingKey: string) => {
  await setItem({ key: missingKey, value: (await readCount(missingKey)) + 1 });
  trackError(
    new PrivateKeyOrMnemonicMissingError({
      missingPrivateKeyCount: await readCount(missingPrivateKeyCountKey),
      missingMnemonicCount: await readCount(missingMnemonicCountKey),
    }),
  );
};

const toCustodyKey = (...parameters: Parameters<typeof custodyKeyFromPrivateKey>) => {
  try {
    return custodyKeyFromPrivateKey(...parameters);
  } catch {
    // The original error message could contain the key.
    throw new Error('The stored private key is malformed');
  }
};

const loadCustodyKey = async (privateKey: Hex, phrase: string | undefined) => {
  const key = custodyAddressStorageKey;
  const address = await getSecureItem<Address | undefined>({ key, fallback: undefined });
  const custodyKey = toCustodyKey(privateKey, { phrase, address });
  if (!address) void setSecureItem({ key, value: custodyKey.address });
  return custodyKey;
};

/**
 * The account's address is kept until all of its secrets are deleted. If the app is closed before, or secure storage
 * refuses, the next launch would otherwise sign in again.
 */
export const beginDeletion = (address: string | undefined) => {
  if (address) storage.set(signedOutAddressKey, address);
};

export const isDeletionBegun = (address: string) => storage.getString(signedOutAddressKey) === address;

/** Another account's key is left alone. */
export const deleteCustodyKey = async (address: string | undefined) => {
  const owner = await getSecureItem<string | undefined>({
    key: custodyAddressStorageKey,
    fallback: undefined,
  });
  if (address && owner && owner !== address) return;
  beginDeletion(address);
  disownLeftovers();
  let isComplete = true;
  for (const key of [
    privateKeyV1StorageKey,
    privateKeyV2StorageKey,
    mnemonicStorageKey,
    custodyAddressStorageKey,
    authTokenStorageKey,
  ])
    await removeSecureItem({ key }).catch(error => {
      isComplete = false;
      trackError(error);
    });
  storage.delete(unsavedAccountKey);
  if (isComplete) storage.delete(signedOutAddressKey);
};

/** Retries an incomplete deletion, and returns whether there was one. Another account's key is left alone. */
const finishDeletion = async (custodyKey: CustodyKey | undefined) => {
  const address = storage.getString(signedOutAddressKey);
  if (!address || (custodyKey && custodyKey.address !== address)) return false;
  await deleteCustodyKey(address);
  return true;
};

/**
 * Early accounts have a private key but no phrase. A phrase without a key is left over from an interrupted
 * sign-out and is ignored.
 */
const readCustodyKey = async (): Promise<CustodyKey | undefined> => {
  const privateKey = await readSecureItem<Hex>({ key: privateKeyV2StorageKey });
  const phrase = await readSecureItem<string>({ key: mnemonicStorageKey });
  const custodyKey = privateKey && (await loadCustodyKey(privateKey, phrase));
  if (await finishDeletion(custodyKey)) return undefined;
  if (privateKey && !phrase) await reportMissingHalf(missingMnemonicCountKey);
  if (phrase && !privateKey) await reportMissingHalf(missingPrivateKeyCountKey);
  return custodyKey;
};

type RestoredKey = {
  isReadable: boolean;
  custodyKey?: CustodyKey;
  /** The server data that was restored belongs to another account. */
  hasFormerData?: boolean;
};

const readAccount = async (): Promise<RestoredKey> => {
  const custodyKey = await readCustodyKey();
  const hasFormerData = await claimStoredData(custodyKey?.address ?? '');
  return { isReadable: true, custodyKey, hasFormerData };
};

/** Loads the stored key. Secure storage is unreadable until the phone's first unlock. */
export const restoreCustodyKey = async (): Promise<RestoredKey> => {
  for (let attempt = 1; ; attempt += 1) {
    try {
      return await inTurn(readAccount);
    } catch (error) {
      trackError(new FailedToRestoreWalletError({ error }));
      if (attempt === tries) return { isReadable: false };
      await sleep(pauseBetweenTries);
    }
  }
};

/**
 * The private key is deleted first and written last, so an interrupted write never pairs a key with another
 * key's phrase or address.
 */
export const storeCustodyKey = async ({ address, privateKey, mnemonic }: CustodyKey) => {
  await removeSecureItem({ key: privateKeyV2StorageKey });
  await removeSecureItem({ key: mnemonicStorageKey });
  storage.delete(signedOutAddressKey);
  try {
    await writeSecureItem({ key: custodyAddressStorageKey, value: address });
    if (mnemonic) await writeSecureItem({ key: mnemonicStorageKey, value: mnemonic.phrase });
    await writeSecureItem({ key: privateKeyV2StorageKey, value: privateKey });
  } catch (failure) {
    await Promise.allSettled([
      removeSecureItem({ key: privateKeyV2StorageKey }),
      removeSecureItem({ key: mnemonicStorageKey }),
      removeSecureItem({ key: custodyAddressStorageKey }),
    ]);
    throw failure;
  }
};
