import { trackError } from '@/errors/trackError';
import { inTurn, restart, tellOtherTabs } from '@/platform/accountTabs';
import { asyncStore } from '@/platform/asyncStore';

/** The keys of the persisted server data begin with this. */
export const serverDataPrefix = 'server-data-';

const key = 'stored-account';

/**
 * The custody address whose data this device stored when this tab last looked. Empty: signed out. Null: never written, or
 * not readable.
 */
let lastSeen: string | null = null;

const read = () => asyncStore.getItem(key).catch(() => null);

/** A missing or unreadable mark is no reason to give up an account. */
const belongsTo = async (address: string | null) => {
  const stored = await read();
  return stored === null || stored === address;
};

export const readStoredAccount = async () => {
  lastSeen = await read();
  return lastSeen;
};

const restartIfReplaced = async () => {
  const isReplaced = lastSeen !== null && !(await belongsTo(lastSeen));
  if (isReplaced) restart();
  return isReplaced;
};

/** Starts anew if another tab has signed out or in: this one must not sign or delete anything any more. */
export const leaveIfReplaced = () => inTurn(restartIfReplaced);

/** Writes only while the device stores this account's data. */
export const writeAs = (address: string | null, write: () => Promise<void>) =>
  inTurn(async () => {
    if (await belongsTo(address)) await write();
  });

/** Deletes the former account's server data, whichever tab has stored it, and tells the others. Call it in turn. */
const mark = async (address: string) => {
  try {
    if ((await read()) !== address) {
      const keys = await asyncStore.getAllKeys();
      await asyncStore.multiRemove(keys.filter(name => name.startsWith(serverDataPrefix)));
      await asyncStore.setItem(key, address);
      tellOtherTabs();
    }
    lastSeen = address;
  } catch (error) {
    trackError(error);
  }
};

/** Call it in turn with reading the account's key. Returns whether the stored data was another account's. */
export const claimStoredData = async (address: string) => {
  const former = lastSeen;
  if (former !== address) await mark(address);
  return !!former && former !== address;
};

/** Stores or deletes the account's key with `change`. Rejects if another tab was faster. */
export const changeStoredAccount = (address: string, change: () => Promise<void>) =>
  inTurn(async () => {
    if (await restartIfReplaced()) throw new Error('Another tab has changed the account');
    await change();
    await mark(address);
  });
