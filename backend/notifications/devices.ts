/*
 * Keeps the registered phones and matches uploaded contacts with accounts. Phones belong to an
 * account, whereas matches are stored for a person, as zuns, until `deleteContacts` clears them.
 */
import type { InputOf } from '@/api/operations/operations';
import { type AccountHandlers, done, type Handlers, HttpError } from '../core/handler';
import { defineState } from '../core/state';
import { accountByEmail } from '../signIn/seededAccounts';
import type { Account } from '../signIn/state';
import { matchedContactsOf } from '../users/state';

const maxBatchSize = 1000;

/** By `deviceId`. A phone belongs to the account that registered it last. */
const allDevices = defineState(() => new Map<string, InputOf<'registerDevice'> & { account: Account }>());

/** Also called during sign-up. */
export const deviceHandlers: AccountHandlers = {
  registerDevice: ({ state, account, input }) => {
    if (!input.deviceId) throw new HttpError(400, 'device_id_required');
    // Fields that the new input leaves out keep their earlier values. `account` comes last, so a
    // phone registered under another account moves to this one.
    allDevices(state).set(input.deviceId, { ...allDevices(state).get(input.deviceId), ...input, account });
    return done;
  },
  unregisterDevice: ({ state, account, input: { deviceId } }) => {
    // Only the current owner removes a phone. If someone else has registered it since, a late
    // request from the former account changes nothing, yet is still answered as done.
    if (allDevices(state).get(deviceId)?.account === account) allDevices(state).delete(deviceId);
    return done;
  },
  setContactsDeviceState: () => done,
};

/** Accounts have no phone numbers here, so only e-mail addresses match. */
export const contactsHandlers: Handlers = {
  uploadContacts: ({ state, viewer, input: { contacts } }) => {
    // The limit is on contacts, not addresses, and a longer list is refused whole.
    if (!Array.isArray(contacts) || contacts.length > maxBatchSize)
      throw new HttpError(400, 'invalid_contacts');
    for (const email of contacts.flatMap(contact => contact.emails)) {
      const zun = accountByEmail(state, email.trim().toLowerCase())?.person?.zun;
      // Skips addresses without an account, accounts that have no person yet, and the viewer's own
      // address. Matches add up over several uploads.
      if (zun && zun !== viewer.zun) matchedContactsOf(state, viewer).add(zun);
    }
    return { result: { success: true } };
  },
  deleteContacts: ({ state, viewer }) => {
    matchedContactsOf(state, viewer).clear();
    return { result: { success: true } };
  },
};
