/*
 * Reads the device's contacts and reduces them to a type, a name and plain lists of email
 * addresses and phone numbers. On other systems the export is undefined.
 */
import { Fields, getContactsAsync, getPermissionsAsync, SortTypes } from 'expo-contacts/legacy';
import { isDevice } from 'expo-device';
import { Platform } from 'react-native';
import type { AddressBook } from './deviceServices';

const iosAddressBook: AddressBook = {
  isPhysicalDevice: isDevice,
  readPermission: () => getPermissionsAsync(),
  readContacts: async () => {
    const { data } = await getContactsAsync({
      fields: [Fields.Emails, Fields.PhoneNumbers, Fields.Name],
      sort: SortTypes.LastName,
    });
    // An empty name becomes undefined, and entries without a value are dropped: digits of '123'
    // and undefined give ['123'].
    return data.map(({ contactType, name, emails, phoneNumbers }) => ({
      contactType,
      name: name || undefined,
      emails: emails?.flatMap(({ email }) => email || []) ?? [],
      phoneNumbers: phoneNumbers?.flatMap(({ digits }) => digits || []) ?? [],
    }));
  },
};

/** Contacts are synced on iOS only. */
export const addressBook = Platform.OS === 'ios' ? iosAddressBook : undefined;
