import { pagedFamily } from '@/api/cache/family';
import type { UserRecord } from '@/api/records/UserRecord';

/** The accounts that match the viewer's uploaded address book. */
const contactsUsers = pagedFamily({
  key: () => ['contactsUsers'],
  fetch: async ({ apiClient, merge }, _: object, cursor) => {
    const { data } = await apiClient.getContactsUsers({ cursor, limit: 15 });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: (user: UserRecord) => user.zun,
});

export const { buildKey: buildContactsUsersKey, useWithRefreshOnMount: useContactsUsersWithRefreshOnMount } =
  contactsUsers;
