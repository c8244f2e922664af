/*
 * Sorts a person's notifications into tabs, groups and unseen counts. `tabsOf` chooses the tabs by
 * the person's preference, and `notificationsOf` collects what one tab holds. Both `groupsOf` and
 * `unseenCountOf` build on the latter, so a notification hidden from the list isn't counted
 * either. Filtering happens at each read, so a changed setting also affects notifications that are
 * already stored.
 */
import type { NotificationGroupType } from '@/api/records/NotificationGroupRecord';
import type { UserPreferences } from '@/api/records/UserPreferences';
import { allChannels } from '../channels/state';
import type { State } from '../core/state';
import { preferencesOf } from '../settings/state';
import { isInvisibleTo, type Person } from '../users/state';
import { inboxOf, type Notification } from './state';

/**
 * Tabs aren't exclusive: a 'quib-reply' is held by "All", "Priority" and "Mentions".
 */
type Tab = {
  id: string;
  name: string;
  holds: (type: NotificationGroupType) => boolean;
  /** The tab whose last visit counts for this one too. */
  seenWith?: string;
};

const oneOf =
  (...types: NotificationGroupType[]) =>
  (type: NotificationGroupType) =>
    types.includes(type);

/**
 * Makes up the "Other" tab, while "Priority" takes everything else. A new type therefore lands in
 * "Priority" unless it is listed here.
 */
const isMinor = oneOf(
  'quib-reaction',
  'requib',
  'follow',
  'channel-follow',
  'channel-suggestion',
  'trending-channel',
  'trending-quib',
  'featured-frame',
  'spammy-replies',
);

const all: Tab = { id: 'all', name: 'All', holds: () => true };
/**
 * Unseen notifications here are those since the last visit to "All", because `unseenCountOf` looks
 * up `seenWith` instead of the tab's own id.
 */
const priority: Tab = { id: 'priority', name: 'Priority', holds: type => !isMinor(type), seenWith: all.id };
const other: Tab = { id: 'other', name: 'Other', holds: isMinor };
const topics: Tab[] = [
  { id: 'mentions', name: 'Mentions', holds: oneOf('quib-mention', 'quib-reply', 'quib-quote') },
  {
    id: 'channels',
    name: 'Channels',
    holds: oneOf('channel-role-invite', 'channel-role-accept', 'channel-pinned-quib', 'new-quib-in-channel'),
  },
];

/** The tabs of both modes: another device may still show those of the former one. */
export const everyTab = [all, priority, other, ...topics];

/** The count of the first tab is the one on the app's bottom tab. */
export const tabsOf = (state: State, person: Person): [Tab, ...Tab[]] =>
  preferencesOf(state, person).notificationsGrouping === 'priority'
    ? [priority, ...topics, other]
    : [all, ...topics];

/** The setting that turns each type off. */
const switches: Partial<Record<NotificationGroupType, keyof UserPreferences>> = {
  nearby: 'inAppLinkNearby',
  'channel-streak': 'inAppChannelStreaks',
  'channel-streak-update': 'inAppChannelStreaks',
  'channel-streak-ended': 'inAppChannelStreaks',
  'featured-frame': 'inAppFeaturedFrames',
};

const isSwitchedOff = (state: State, person: Person, type: NotificationGroupType) => {
  const key = switches[type];
  // A type without a switch can't be turned off. One with a switch is hidden when its setting is
  // false, and also when it is unset.
  return key !== undefined && !preferencesOf(state, person)[key];
};

/** Read from the channels, so that an invite is gone however it was answered. */
const openInvitesOf = (state: State, person: Person) =>
  [...allChannels(state).values()].flatMap((channel): Notification[] => {
    const invite = channel.invites.get(person.zun);
    if (!invite) return [];
    // The role serves as group key, so invites to the same role in several channels form one
    // group, in which the channel's key tells them apart.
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

/**
 * `stillHolds` is optional, and only an explicit false drops the notification. Those from an actor
 * who is invisible to the person, or about a deleted quib, are left out as well.
 */
const notificationsOf = (state: State, person: Person, { holds }: Tab) =>
  [...inboxOf(state, person).notifications.values(), ...openInvitesOf(state, person)].filter(
    ({ type, actor, quib, stillHolds }) =>
      holds(type) &&
      !isSwitchedOff(state, person, type) &&
      !(actor && isInvisibleTo(person, actor)) &&
      !quib?.deleted &&
      stillHolds?.() !== false,
  );

/** By group id. Both the groups and their notifications are newest first. */
export const groupsOf = (state: State, person: Person, tab: Tab) => {
  const groups = new Map<string, [Notification, ...Notification[]]>();
  // Sorting has to come before grouping: a map keeps the order of insertion, so each group takes
  // the place of its newest notification. The sort changes only the filtered copy, not the inbox.
  for (const notification of notificationsOf(state, person, tab).sort((a, b) => b.timestamp - a.timestamp)) {
    // The tab's id is part of the key, so the same notifications have different group ids in "All"
    // and "Mentions".
    const id = `${tab.id}:${notification.type}:${notification.groupKey}`;
    const group = groups.get(id);
    if (group) group.push(notification);
    else groups.set(id, [notification]);
  }
  return groups;
};

export const unseenCountOf = (state: State, person: Person, tab: Tab) => {
  // A tab that was never visited has 0 here, so everything in it counts as unseen.
  const seenAt = inboxOf(state, person).seenAt.get(tab.seenWith ?? tab.id) ?? 0;
  // Counts notifications, not groups: three new reactions in one group add 3.
  return notificationsOf(state, person, tab).filter(({ timestamp }) => timestamp > seenAt).length;
};
