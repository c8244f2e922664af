/*
 * Lists the users that the contacts query returns. An undefined result is passed on as an empty
 * array, so the list gets the same items for it as for a result without matches, along with one
 * syncing message for the empty state.
 */
import { useContactsUsersWithRefreshOnMount } from '@/api/users/contactsUsers';
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { UserList } from '@/components/users/UserList';

const ContactsUsersScreenContent = () => {
  const query = useContactsUsersWithRefreshOnMount();
  return (
    <UserList
      name="ContactsUsersScreen"
      items={query.flatData ?? []}
      query={query}
      empty={
        <Empty
          icon="sync"
          message="🔎 Syncing contacts..."
          subMessage="We will let you know once we have some matches for you!"
        />
      }
    />
  );
};

export const ContactsUsersScreen = buildScreen({ name: 'ContactsUsers' }, ContactsUsersScreenContent);
