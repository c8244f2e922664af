/*
 * Lists the users of the place whose `placeId` is in the route, passing an empty array while
 * `flatData` is undefined and a fixed message for a list without users.
 */
import { useLocationUsersWithRefreshOnMount } from '@/api/explore/locations';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { UserList } from '@/components/users/UserList';

const LocationUsersScreenContent = ({ route: { params } }: ScreenProps<'LocationUsers'>) => {
  const query = useLocationUsersWithRefreshOnMount({ placeId: params.placeId });
  return (
    <UserList
      name="LocationUsersScreen"
      items={query.flatData ?? []}
      query={query}
      empty="No users have set this location."
    />
  );
};

export const LocationUsersScreen = buildScreen({ name: 'LocationUsers' }, LocationUsersScreenContent);
