import { pagedFamily } from '@/api/cache/family';
import { listOfUsers } from '@/api/cache/recordLists';

/** The accounts that match the viewer's uploaded address book. */
const contactsUsers = pagedFamily({
  key: () => ['contactsUsers'],
  ...listOfUsers(({ apiClient }, _: object, cursor) => apiClient.getContactsUsers({ cursor, limit: 15 })),
});

export const { buildKey: buildContactsUsersKey, useWithRefreshOnMount: useContactsUsersWithRefreshOnMount } =
  contactsUsers;
