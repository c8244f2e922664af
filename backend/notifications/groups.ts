import type { NotificationGroupType } from '@/api/records/NotificationGroupRecord';
import { allChannels } from '../channels/state';
import type { State } from '../core/state';
import { isInvisibleTo, type Person } from '../users/state';
import { inboxOf, type Notification } from './state';

type Tab = { id: string; name: string; types?: NotificationGroupType[] };

/** The first tab holds every type, and its count is the one on the app's bottom tab. */
export const firstTab: Tab = { id: 'all', name: 'All' };

export const tabs: Tab[] = [
  firstTab,
  { id: 'mentions', name: 'Mentions', types: ['quib-mention', 'quib-reply', 'quib-quote'] },
  {
    id: 'channels',
    name: 'Channels',
    types: ['channel-role-invite', 'channel-role-accept', 'channel-pinned-quib', 'new-quib-in-channel'],
  },
];

/** Read from the channels, so that an invite is gone however it was answered. */
const openInvitesOf = (state: State, person: Person) =>
  [...allChannels(state).values()].flatMap((channel): Notification[] => {
    const invite = channel.invites.get(person.zun);
    if (!invite) return [];
    const { role, inviter: actor, timestamp } = invite;
    return [
      {
        type: 'channel-role-invite',
        groupKey: role,
        id: channel.key,
        timestamp,
        actor,
        channel,
        content: { role },
      },
    ];
  });

const notificationsOf = (state: State, person: Person, { types }: Tab) =>
  [...inboxOf(state, person).notifications.values(), ...openInvitesOf(state, person)].filter(
    ({ type, actor, quib, stillHolds }) =>
      (!types || types.includes(type)) &&
      !(actor && isInvisibleTo(person, actor)) &&
      !quib?.deleted &&
      stillHolds?.() !== false,
  );

/** By group id. Both the groups and their notifications are newest first. */
export const groupsOf = (state: State, person: Person, tab: Tab) => {
  const groups = new Map<string, [Notification, ...Notification[]]>();
  for (const notification of notificationsOf(state, person, tab).sort((a, b) => b.timestamp - a.timestamp)) {
    const id = `${tab.id}:${notification.type}:${notification.groupKey}`;
    const group = groups.get(id);
    if (group) group.push(notification);
    else groups.set(id, [notification]);
  }
  return groups;
};

export const unseenCountOf = (state: State, person: Person, tab: Tab) => {
  const seenAt = inboxOf(state, person).seenAt.get(tab.id) ?? 0;
  return notificationsOf(state, person, tab).filter(({ timestamp }) => timestamp > seenAt).length;
};
