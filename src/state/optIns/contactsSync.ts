/*
 * Keeps a copy of the address book in local storage and uploads it in batches, or deletes both
 * when the permission is withdrawn. A run reads the permission, copies the contacts if there is no
 * copy yet, reports the device state and then uploads or deletes. The stored cursor links the
 * runs: it tells where the next batch starts and, on a withdrawal, whether anything was uploaded
 * that has to be removed. The last permission acted on is held only in memory, so a newly created
 * sync acts again.
 */
import type { PermissionResponse } from 'expo';
import type { InputOf } from '@/api/operations/operations';
import { logInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import type { AddressBook, StoredContact } from '@/platform/deviceServices';
import { deleteItem, getItem, setItem } from '@/storage/items';
import { contactsNextUploadCursorStorageKey, contactsStorageKey } from '@/storage/keys';

const batchSize = 1000;

export type ContactsUploadCursor = { nextIndex: number; lastUploadTimestamp: number; zun?: number };

export type ContactsTools = {
  addressBook: AddressBook;
  deviceId: string;
  zun: number | undefined;
  upload: (input: { contacts: StoredContact[] }) => Promise<boolean>;
  remove: () => Promise<boolean>;
  reportState: (input: InputOf<'setContactsDeviceState'>) => Promise<unknown>;
  /** Called before any request is sent; without a permission if it couldn't be read. */
  onRead: (permission?: PermissionResponse) => void;
};

/** The cursor outlives a sign-out, so it may be another account's. */
const readCursor = async (zun: number | undefined) => {
  const cursor = await getItem<ContactsUploadCursor | undefined>({
    key: contactsNextUploadCursorStorageKey,
    fallback: undefined,
  });
  // A cursor without an account passes as the current one's. For account 1, a stored 2 gives
  // undefined.
  return (cursor?.zun ?? zun) === zun ? cursor : undefined;
};

const copyAddressBook = async (addressBook: AddressBook) => {
  const contacts = await addressBook.readContacts();
  await setItem({ key: contactsStorageKey, value: contacts });
  logInDevOnly('Copied contacts into local storage...');
  return contacts;
};

const uploadBatch = async ({ zun, upload }: ContactsTools, contacts: StoredContact[]) => {
  // With 2500 contacts, successive batches start at 0, 1000 and 2000, and the last holds 500. At
  // 2500 the slice is empty and nothing is sent.
  const start = (await readCursor(zun))?.nextIndex ?? 0;
  const batch = contacts.slice(start, start + batchSize);
  if (batch.length === 0) return logInDevOnly('All contacts synced, skipping.', start, contacts.length);
  // The cursor moves only after an accepted upload, so a refused batch is sent again from the same
  // index.
  if (!(await upload({ contacts: batch }))) return;
  const cursor: ContactsUploadCursor = {
    nextIndex: start + batch.length,
    lastUploadTimestamp: Date.now(),
    zun,
  };
  await setItem({ key: contactsNextUploadCursorStorageKey, value: cursor });
};

const deleteContacts = async ({ zun, remove }: ContactsTools) => {
  // No cursor means no recorded upload for this account, so only the local copy goes.
  if (await readCursor(zun)) {
    // The cursor stays after a failure, so that the next start tries again.
    if (!(await remove())) return;
    await deleteItem({ key: contactsNextUploadCursorStorageKey });
  }
  await deleteItem({ key: contactsStorageKey });
  logInDevOnly('Deleted contacts...');
};

/**
 * Returns the sync, which never rejects. It uploads one batch, or deletes everything, on its first run and whenever
 * the permission has changed. Runs are queued: a permission dialog starts two at once.
 */
export const createContactsSync = () => {
  let wasGranted: boolean | undefined;
  let queue = Promise.resolve();

  const run = async (tools: ContactsTools) => {
    const { addressBook, deviceId, zun, reportState, onRead } = tools;
    // `void` turns a failed read into undefined. The run then ends after `onRead`, leaving the
    // copy and the cursor alone.
    const permission = await addressBook.readPermission().catch(error => void trackError(error));
    let contacts = await getItem<StoredContact[]>({ key: contactsStorageKey, fallback: [] });
    onRead(permission);
    if (!permission) return;

    const { granted } = permission;
    // An existing copy is reused, so the cursor's index keeps pointing into the same list.
    if (granted && contacts.length === 0) contacts = await copyAddressBook(addressBook);
    if (addressBook.isPhysicalDevice) {
      // Read before this run's upload, so the report gives the progress of earlier runs.
      const cursor = await readCursor(zun);
      await reportState({
        deviceId,
        enabled: granted,
        localStorageSize: contacts.length,
        nextUploadIndex: cursor?.nextIndex,
        lastUploadTimestamp: cursor?.lastUploadTimestamp,
      }).catch(trackError);
    }

    // Comes before `wasGranted` is set, so a later run that has an account still uploads or
    // deletes.
    if (!zun) return logInDevOnly('Should upload contacts is false...');
    if (granted === wasGranted) return;
    // Set before the work, so a refused batch isn't retried until the permission changes or a new
    // sync is created.
    wasGranted = granted;
    await (granted ? uploadBatch(tools, contacts) : deleteContacts(tools));
  };

  return (tools: ContactsTools) => {
    // The catch keeps the queue resolved. Without it, one rejection would make `then` skip the
    // runs after it.
    queue = queue.then(() => run(tools)).catch(trackError);
    return queue;
  };
};
