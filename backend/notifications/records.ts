/*
 * Converts stored notifications into the records that the API returns. A group takes its type and
 * time from its newest notification and hands the first few to itemRecord, which builds their
 * content for the viewer at each read.
 */
import type { NotificationGroupRecord, NotificationPreviewItem } from '@/api/records/NotificationGroupRecord';
import { channelRecord } from '../channels/records';
import type { Channel } from '../channels/state';
import type { State } from '../core/state';
import { quibRecord } from '../quibs/records';
import { briefUserRecord, userRecord } from '../users/records';
import { type Person, peopleOf } from '../users/state';
import { inboxOf, type Notification } from './state';

/** Opening a tab may fetch it twice, and the second response must still highlight what is new. */
const readDelay = 30_000;

const withMembersYouKnow = (state: State, channel: Channel, viewer: Person) => {
  const record = channelRecord(state, channel, viewer);
  const known = peopleOf(state, channel.members).filter(({ zun }) => viewer.follows.has(zun));
  // Counted before cutting: with five known members the record holds three users and a totalCount
  // of 5.
  const membersYouKnow = { users: known.slice(0, 3).map(briefUserRecord), totalCount: known.length };
  return { ...record, viewerContext: { ...record.viewerContext, membersYouKnow } };
};

export const itemRecord = (
  state: State,
  notification: Notification,
  viewer: Person,
): NotificationPreviewItem => {
  // The notification's own content is spread last, so it overrides fields of the same name derived
  // from the quib or channel.
  const { id, type, timestamp, actor, quib, channel, content } = notification;
  return {
    id,
    type,
    timestamp,
    actor: actor && userRecord(state, actor, viewer),
    content: {
      [type === 'requib' ? 'requibbedQuib' : 'quib']: quib && quibRecord(state, quib, viewer),
      reaction: quib && type === 'quib-reaction' ? { quibHash: quib.hash } : undefined,
      parentQuibText: quib?.parent?.text,
      channel: channel && withMembersYouKnow(state, channel, viewer),
      ...(typeof content === 'function' ? content(state, viewer) : content),
    },
  };
};

export const groupRecord = (
  state: State,
  [id, notifications]: [string, [Notification, ...Notification[]]],
  viewer: Person,
): NotificationGroupRecord => {
  // Relies on the list being newest first and never empty.
  const [{ type, timestamp }] = notifications;
  // Takes the latest check that is at least 30 seconds old. With checks ten minutes and five
  // seconds ago, the older one counts. With none, readAt is 0 and everything is unread.
  const readAt = inboxOf(state, viewer).checkedAt.findLast(time => time <= Date.now() - readDelay) ?? 0;
  // The total covers the whole group, even though the preview stops at 8 items, or 2 for invites.
  return {
    id,
    type,
    isUnread: timestamp > readAt,
    totalItemCount: notifications.length,
    previewItems: notifications
      .slice(0, type === 'channel-role-invite' ? 2 : 8)
      .map(notification => itemRecord(state, notification, viewer)),
  };
};
