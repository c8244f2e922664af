/*
 * Runs the contacts sync against a made-up address book and records each upload and removal in
 * `calls`. A test builds its tools with `phone`, runs one or more syncs, then compares the
 * recorded calls and the size of the stored copy. What a sync remembers of the permission lives in
 * its closure, so `startApp` creates a new one to act as an app start, while the stored copy and
 * cursor carry over from start to start within a test.
 */
import type { PermissionResponse } from 'expo';
import { deleteItem, getItem, setItem } from '@/storage/items';
import { contactsStorageKey, contactsNextUploadCursorStorageKey as cursorKey } from '@/storage/keys';
import { type ContactsTools, createContactsSync } from './contactsSync';

jest.mock('@/errors/trackError');

/**
 * Makes two full batches of 1000 and a last one of 500. Each name is the index, so a recorded
 * upload shows its range.
 */
const book = Array.from({ length: 2500 }, (_, index) => ({
  contactType: 'person',
  name: String(index),
  emails: [],
  phoneNumbers: [],
}));

let calls: string[];

const phone = (granted: boolean | 'unreadable', changes: Partial<ContactsTools> = {}): ContactsTools => ({
  addressBook: {
    isPhysicalDevice: true,
    readPermission: async () => {
      if (granted === 'unreadable') throw new Error('unreadable');
      return { granted } as PermissionResponse;
    },
    readContacts: async () => book,
  },
  deviceId: 'phone',
  zun: 1,
  // `push` returns the new length, so the comparison is true and the batch counts as accepted.
  upload: async ({ contacts }) => calls.push(`upload ${contacts[0]?.name}-${contacts.at(-1)?.name}`) > 0,
  remove: async () => calls.push('remove') > 0,
  reportState: async () => {},
  onRead: () => {},
  ...changes,
});

const startApp = (tools: ContactsTools) => createContactsSync()(tools);
const storedCount = async () => (await getItem({ key: contactsStorageKey, fallback: [] })).length;

beforeEach(async () => {
  calls = [];
  await deleteItem({ key: contactsStorageKey });
  await deleteItem({ key: cursorKey });
});

test('each start uploads one batch, and a refused batch is sent again', async () => {
  await startApp(phone(true, { upload: async () => false }));
  // The refusal stored no cursor, so the first of these starts sends 0-999 again. The fourth finds
  // the cursor at 2500 and has nothing to send.
  for (let start = 0; start < 4; start++) await startApp(phone(true));
  expect(calls).toEqual(['upload 0-999', 'upload 1000-1999', 'upload 2000-2499']);
});

test('a grant uploads at once, one time; a withdrawal deletes everything', async () => {
  const sync = createContactsSync();
  await sync(phone(false));
  // The second run waits for the first, then sees an unchanged permission and uploads nothing.
  await Promise.all([sync(phone(true)), sync(phone(true))]);
  await sync(phone(false));
  expect(await storedCount()).toBe(0);
  await sync(phone(true));
  expect(calls).toEqual(['upload 0-999', 'remove', 'upload 0-999']);
});

test('an unreadable permission deletes nothing, and still lets the app start', async () => {
  await startApp(phone(true));
  const onRead = jest.fn();
  await startApp(phone('unreadable', { onRead }));
  expect(onRead).toHaveBeenCalledWith(undefined);
  expect([calls, await storedCount()]).toEqual([['upload 0-999'], 2500]);
});

test('a withdrawal before any upload deletes only the copy', async () => {
  // Without an account the address book is copied but not uploaded, so there is no cursor and
  // `remove` isn't called later.
  await startApp(phone(true, { zun: undefined }));
  await startApp(phone(false));
  expect([calls, await storedCount()]).toEqual([[], 0]);
});

// The current account is 1. A cursor of account 2 is ignored, so the upload starts at 0; one
// without an account is accepted and continues at 1000.
test.each([
  ["another account's", 2, 'upload 0-999'],
  ['one without an account', undefined, 'upload 1000-1999'],
])('a stored cursor that is %s', async (_, zun, call) => {
  await setItem({ key: cursorKey, value: { nextIndex: 1000, lastUploadTimestamp: 1, zun } });
  await startApp(phone(true));
  expect(calls).toEqual([call]);
});

test('is ready before the device state is reported, and uploads even if that fails', async () => {
  const reportState = async () => {
    calls.push('report');
    throw new Error('offline');
  };
  await startApp(phone(true, { reportState, onRead: () => calls.push('ready') }));
  expect(calls).toEqual(['ready', 'report', 'upload 0-999']);
});
