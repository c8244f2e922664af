import type { NotificationContent, NotificationGroupType } from '@/api/records/NotificationGroupRecord';
import type { Channel } from '../channels/state';
import { definePersonState, type State } from '../core/state';
import type { Quib } from '../quibs/state';
import type { Person } from '../users/state';

export type Notification = {
  type: NotificationGroupType;
  /** Notifications of one type with the same key form a group. */
  groupKey: string;
  /** Unique within its group. */
  id: string;
  timestamp: number;
  actor?: Person;
  /** The people that the group's list of actors shows in place of the actor. */
  listed?: Person[];
  quib?: Quib;
  channel?: Channel;
  /** The rest of the content. A function is called at each read. */
  content?: NotificationContent | ((state: State, viewer: Person) => NotificationContent);
  /** False once its cause has been taken back. */
  stillHolds?: () => boolean;
};

export const inboxOf = definePersonState(() => ({
  /** By type, group key and id. */
  notifications: new Map<string, Notification>(),
  /** By tab. */
  seenAt: new Map<string, number>(),
  /** When the person loaded their notifications, oldest first. */
  checkedAt: [] as number[],
  unwantedTypes: new Set<string>(),
}));

/** Returns whether it was added: liking a quib a second time tells nobody. */
export const addNotification = (state: State, to: Person, notification: Notification) => {
  const { notifications, unwantedTypes } = inboxOf(state, to);
  const { type, groupKey, id, actor } = notification;
  const key = `${type}:${groupKey}:${id}`;
  if (actor === to || unwantedTypes.has(type) || notifications.has(key)) return false;
  notifications.set(key, notification);
  return true;
};
