import type { Hex } from 'viem';
import { SignOutListenerError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { deleteSecureItem } from '@/storage/items';
import {
  authTokenStorageKey,
  custodyAddressStorageKey,
  mnemonicStorageKey,
  privateKeyV1StorageKey,
  privateKeyV2StorageKey,
} from '@/storage/keys';
import { within } from '@/utilities/within';
import { type CustodyKey, createCustodyKey } from './custodyKey';
import { restoreCustodyKey, storeCustodyKey } from './custodyKeyStore';

type SignOutListener = () => Promise<unknown>;

type CustodyKeeperOptions = {
  onChange: (custodyKey: CustodyKey | undefined) => void;
  /** Empties the cache of what an account left: after a sign-out, and at a start that finds no key. */
  dropAccountData: () => void;
};

const longestListener = 10_000;
/** The signed-in screens are gone by then, and don't flash up empty. */
const clearDelay = 1000;

export const noWallet = async (): Promise<never> => {
  throw new Error('No wallet in provider');
};

/** Owns the custody key of this phone: restores, makes, takes in and gives up one key at a time. */
export const createCustodyKeeper = ({ onChange, dropAccountData }: CustodyKeeperOptions) => {
  let current: CustodyKey | undefined;
  let isUnread = false;
  let signingOut: Promise<void> | undefined;
  let pendingClear: ReturnType<typeof setTimeout> | undefined;
  const beforeCleanAuthListeners = new Set<SignOutListener>();
  const signOutListeners = new Set<SignOutListener>();

  const load = (custodyKey: CustodyKey | undefined) => {
    current = custodyKey;
    onChange(custodyKey);
  };

  const register = (listeners: Set<SignOutListener>) => (listener: SignOutListener) => {
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
    };
  };

  const restore = async () => {
    const { isReadable, custodyKey } = await restoreCustodyKey();
    isUnread = !isReadable;
    if (current) return;
    if (custodyKey) load(custodyKey);
    else if (isReadable) dropAccountData();
  };

  const clearNow = () => {
    clearTimeout(pendingClear);
    pendingClear = undefined;
    dropAccountData();
  };

  /** Whatever brings a new key calls this first, or the former account's cache would meet it. */
  const finishSignOut = async () => {
    await signingOut;
    if (pendingClear !== undefined) clearNow();
  };

  /** A listener that fails, or hangs on a dead network, neither stops the others nor keeps the key here. */
  const runListeners = async () => {
    const failures: unknown[] = [];
    for (const listener of [...beforeCleanAuthListeners, ...signOutListeners]) {
      try {
        await within(longestListener, listener());
      } catch (failure) {
        failures.push(failure);
      }
    }
    if (failures.length) trackError(new SignOutListenerError({ error: failures[0] }));
  };

  const runSignOut = async () => {
    await runListeners();
    load(undefined);
    for (const key of [
      privateKeyV1StorageKey,
      privateKeyV2StorageKey,
      mnemonicStorageKey,
      custodyAddressStorageKey,
      authTokenStorageKey,
    ])
      await deleteSecureItem({ key });
    clearTimeout(pendingClear);
    pendingClear = setTimeout(clearNow, clearDelay);
    signingOut = undefined;
  };

  return {
    getCurrent: () => current,
    /** As it is now, for work that outlives a drawing. */
    getAddress: () => current?.address,
    /** Signs a personal message with the key that is current then; the empty text when there is none. */
    signMessage: async (message: string): Promise<string> => (await current?.signMessage(message)) ?? '',
    signDigest: async (digest: Hex): Promise<Hex> => (await current?.signDigest(digest)) ?? noWallet(),
    restore,
    /** For a phone whose secure items could not be read at the start. */
    restoreIfUnread: async () => {
      if (isUnread && !current) await restore();
    },
    finishSignOut,

    /** The key becomes current only once it is safely stored: nobody has seen its phrase yet. */
    generateWallet: async ({
      onGenerated,
    }: {
      onGenerated?: (generated: { wallet: CustodyKey }) => Promise<unknown>;
    } = {}) => {
      await finishSignOut();
      const wallet = createCustodyKey();
      await onGenerated?.({ wallet });
      await storeCustodyKey(wallet);
      load(wallet);
      return wallet;
    },

    /** The person has the phrase, so a key that can't be stored serves until the next start. */
    importWallet: async ({ walletToImport, persist }: { walletToImport: CustodyKey; persist: boolean }) => {
      await finishSignOut();
      if (persist) await storeCustodyKey(walletToImport).catch(trackError);
      load(walletToImport);
      return walletToImport;
    },

    signOut: (): Promise<void> => {
      signingOut ??= runSignOut();
      return signingOut;
    },
    addBeforeCleanAuthOnSignOutListener: register(beforeCleanAuthListeners),
    addOnSignOutListener: register(signOutListeners),
  };
};
