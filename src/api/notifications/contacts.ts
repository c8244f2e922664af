import { defineWrite, endpoint } from '@/api/cache/write';
import { buildContactsUsersKey } from '@/api/users/contactsUsers';
import type { StoredContact } from '@/platform/deviceServices';

/** Resolves to whether the backend took the batch. */
export const useUploadContacts = defineWrite({
  call: async ({ apiClient }, input: { contacts: StoredContact[] }) =>
    (await apiClient.uploadContacts(input)).data.result.success,
  invalidates: () => [buildContactsUsersKey()],
});

export const useDeleteContacts = defineWrite({
  call: async ({ apiClient }) => (await apiClient.deleteContacts()).data.result.success,
  invalidates: () => [buildContactsUsersKey()],
});

export const useUpdateContactsDeviceState = defineWrite({ call: endpoint('setContactsDeviceState') });
