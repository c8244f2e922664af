/*
 * Lists the users behind one group of notifications. The route supplies the group's id and type,
 * which select the query, and the type also decides the title.
 */
import { useNotificationActorsInGroupWithRefreshOnMount } from '@/api/notifications/notificationsInGroup';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { UserList } from '@/components/users/UserList';
import { uniqueBy } from '@/utilities/uniqueBy';
import { useHeaderTitle } from '../useHeaderTitle';

const titles = new Map([
  ['quib-mention', 'Mentioned By'],
  ['quib-reaction', 'Liked By'],
  ['quib-reply', 'Replies From'],
  ['follow', 'Followed By'],
  ['requib', 'Requib By'],
  ['dao-voting', 'Voted By'],
]);

const NotificationActorsInGroup = ({ route }: ScreenProps<'NotificationActorsInGroup'>) => {
  const { groupId, type, locationDescription } = route.params;
  // A nearby group is titled with its location. A type that the map lacks, or a nearby group
  // without a location, falls back to 'Notifications'.
  useHeaderTitle((type === 'nearby' ? locationDescription : titles.get(type)) ?? 'Notifications');
  const query = useNotificationActorsInGroupWithRefreshOnMount({ groupId, type });
  // A user who occurs several times, even on different pages, gets one row, at the first
  // occurrence or not at all if no data has arrived.
  return (
    <UserList
      name="NotificationActorsInGroup"
      items={uniqueBy(query.flatData ?? [], ({ zun }) => zun)}
      query={query}
      empty="No notifications yet."
    />
  );
};

export const NotificationActorsInGroupScreen = buildScreen(
  { name: 'NotificationActorsInGroup' },
  NotificationActorsInGroup,
);
