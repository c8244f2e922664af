import type { Hex } from 'viem';
import { resetKeyTransport } from '@/cryptography/keyTransports';
import { stores } from '@/cryptography/stores';
import { SignOutListenerError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { restart, tellOtherTabs } from '@/platform/accountTabs';
import { clearAccountRecords } from '@/storage/accountRecords';
import { unsavedAccountKey } from '@/storage/keys';
import { changeStoredAccount, leaveIfReplaced } from '@/storage/storedAccount';
import { storage } from '@/storage/syncStorage';
import { withTimeout } from '@/utilities/withTimeout';
import { type CustodyKey, createCustodyKey } from './custodyKey';
import {
  beginDeletion,
  deleteCustodyKey,
  isDeletionBegun,
  restoreCustodyKey,
  storeCustodyKey,
} from './custodyKeyStore';

/** Another browser tab may have registered the account since the user was asked about its phrase. */
const refuseIfUnsaved = ({ address }: CustodyKey) => {
  if (storage.getString(unsavedAccountKey) !== address) return;
  restart();
  throw new Error('The phrase of a new account has not been offered yet');
};

type SignOutListener = () => Promise<unknown>;

type CustodyKeyManagerOptions = {
  onChange: (custodyKey: CustodyKey | undefined) => void;
  /** Clears account data from the cache: after sign-out, and on a launch without a key. */
  dropAccountData: () => void;
  /** Writes to the cryptography log. */
  log?: (message: string) => void;
};

const listenerTimeout = 10_000;
/** By then the signed-in screens have unmounted, so they don't flash empty. */
const clearDelay = 1000;

export const noWallet = async (): Promise<never> => {
  throw new Error('No wallet in provider');
};

/** Manages this device's custody key: restores, generates, imports and removes one key at a time. */
export const createCustodyKeyManager = ({ onChange, dropAccountData, log }: CustodyKeyManagerOptions) => {
  let current: CustodyKey | undefined;
  let replaceable: CustodyKey | undefined;
  let isUnreadable = false;
  let signingOut: Promise<void> | undefined;
  let pendingClear: ReturnType<typeof setTimeout> | undefined;
  let lastSignIn = 0;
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
    const { isReadable, custodyKey, hasFormerData } = await restoreCustodyKey();
    isUnreadable = !isReadable;
    if (current || !isReadable) return;
    if (!custodyKey || hasFormerData) dropAccountData();
    if (custodyKey) load(custodyKey);
  };

  const clearNow = () => {
    clearTimeout(pendingClear);
    pendingClear = undefined;
    dropAccountData();
  };

  const clearFormerAccount = async () => {
    await signingOut;
    if (pendingClear !== undefined) clearNow();
  };

  const getSigner = async () => (current && !(await leaveIfReplaced()) ? current : undefined);

  /** Retries the restore if secure storage was unreadable at launch. */
  const restoreIfUnreadable = async () => {
    if (isUnreadable && !current) await restore();
  };

  /**
   * Call before replacing the key: the new one must not see the previous account's cache, nor overwrite a key that
   * was unreadable at launch.
   */
  const finishSignOut = async () => {
    await clearFormerAccount();
    await restoreIfUnreadable();
  };

  /**
   * Call when a sign-in or sign-up begins. While it runs, the user may choose another one, which then counts: the
   * returned function tells whether this is still the latest.
   */
  const beginSignIn = () => {
    lastSignIn += 1;
    const signIn = lastSignIn;
    return () => signIn === lastSignIn;
  };

  const forgetPairings = () => {
    log?.('Resetting key transport');
    return resetKeyTransport(stores);
  };

  /** A listener that throws or hangs must not block the others or the removal of the key. */
  const runListeners = async () => {
    const failures: unknown[] = [];
    const run = async (listener: SignOutListener) => {
      try {
        await withTimeout(listenerTimeout, listener());
      } catch (failure) {
        failures.push(failure);
      }
    };
    // At once: without a connection each takes long, and the app may be closed before the last has begun.
    await Promise.all([...beforeCleanAuthListeners].map(run));
    for (const listener of [...signOutListeners, forgetPairings]) await run(listener);
    if (failures.length) trackError(new SignOutListenerError({ error: failures[0] }));
  };

  const runSignOut = async () => {
    log?.('Signing out');
    const address = current?.address;
    beginDeletion(address);
    // Other tabs leave the account now: this one may be closed before the listeners have run.
    const leaving = changeStoredAccount('', async () => {}).then(
      () => false,
      () => true,
    );
    // Or even before its turn comes.
    tellOtherTabs();
    const isReplaced = await leaving;
    if (isReplaced) return;
    await runListeners();
    load(undefined);
    await changeStoredAccount('', () => deleteCustodyKey(address)).catch(trackError);
    clearTimeout(pendingClear);
    pendingClear = setTimeout(clearNow, clearDelay);
  };

  return {
    getCurrent: () => current,
    /** Reads the latest value, for async work that outlives a render. */
    getAddress: () => current?.address,
    /** Signs a personal message with the current key; returns an empty string when there is none. */
    signMessage: async (message: string): Promise<string> =>
      (await (await getSigner())?.signMessage(message)) ?? '',
    signDigest: async (digest: Hex): Promise<Hex> =>
      (await (await getSigner())?.signDigest(digest)) ?? noWallet(),
    restore,
    restoreIfUnreadable,
    finishSignOut,
    beginSignIn,
    /** A signed-out tab stays as it is: it may be waiting for a recovery that goes on in another. */
    followOtherTab: async () => {
      if (!current || signingOut || (await leaveIfReplaced())) return;
      // The tab that signed out was closed before it could change the stored account.
      if (current && isDeletionBegun(current.address)) restart();
    },

    /** Call once the user has been offered the current key's phrase. Until another key replaces it, it stays unsaved. */
    allowReplacement: () => {
      replaceable = current;
    },

    /** The key becomes current only once it is stored, because the user has no copy of its phrase yet. */
    generateWallet: async ({
      onGenerated,
    }: {
      onGenerated?: (generated: { wallet: CustodyKey }) => Promise<unknown>;
    } = {}) => {
      beginSignIn();
      // Other keys may come and go while this one is derived, so that comes first.
      const wallet = await createCustodyKey();
      await finishSignOut();
      // Nobody may have a copy of its phrase.
      if (isUnreadable && !current) throw new Error("This device's key can't be read now");
      await onGenerated?.({ wallet });
      await changeStoredAccount(wallet.address, async () => {
        if (current) throw new Error('This device has a key already');
        await storeCustodyKey(wallet);
      });
      load(wallet);
      return wallet;
    },

    /** The user has the phrase, so a key that can't be stored is still used until the next launch. */
    importWallet: async ({ walletToImport, persist }: { walletToImport: CustodyKey; persist: boolean }) => {
      await clearFormerAccount();
      await changeStoredAccount(walletToImport.address, async () => {
        if (current && current.address !== walletToImport.address) {
          if (current !== replaceable) refuseIfUnsaved(current);
          // Another browser tab may have finished the sign-up and gone on to use the account.
          await clearAccountRecords();
          storage.delete(unsavedAccountKey);
        }
        if (persist) await storeCustodyKey(walletToImport).catch(trackError);
      });
      load(walletToImport);
      return walletToImport;
    },

    signOut: (): Promise<void> => {
      signingOut ??= runSignOut().finally(() => {
        signingOut = undefined;
      });
      return signingOut;
    },
    addBeforeCleanAuthOnSignOutListener: register(beforeCleanAuthListeners),
    addOnSignOutListener: register(signOutListeners),
  };
};
