/*
 * Turns what people do with quibs, follows and channels into notifications for others. The
 * functions for single events pick the recipients, the type, the group key and the id, and pass
 * them to notify, which adds a timestamp and stores the result. Only if the inbox accepts it are
 * new counts sent to the recipient's open apps. Type, group key and id together decide what counts
 * as a repeat, so changing how one is formed changes who is told twice.
 */
import type { NotificationGroupType } from '@/api/records/NotificationGroupRecord';
import type { Channel } from '../channels/state';
import type { Context } from '../core/backend';
import { tick } from '../core/clock';
import type { Quib } from '../quibs/state';
import { usernamesIn } from '../users/records';
import { allPeople, findByUsername, type Person, peopleOf } from '../users/state';
import { tabsOf, unseenCountOf } from './groups';
import { addNotification, type Notification } from './state';

/** Sends a person's notification counts to their open apps. */
export const pushNotificationCounts = ({ state, stream }: Context, person: Person) => {
  // Without an open app there is nobody to send to, so the counting is skipped.
  if (!stream.viewers().includes(person)) return;
  const tabs = tabsOf(state, person);
  // The first tab stands for the whole inbox here, as it does in markAllNotificationsRead.
  const unreadNotificationsCount = unseenCountOf(state, person, tabs[0]);
  stream.send(person, { messageType: 'unseen', data: JSON.stringify({ unreadNotificationsCount }) });
  for (const tab of tabs) {
    const payload = { tab: tab.id, unseenNotificationsCount: unseenCountOf(state, person, tab) };
    stream.send(person, { messageType: 'notification-tab-unseen', payload });
  }
};

export const notify = (context: Context, to: Person, notification: Omit<Notification, 'timestamp'>) => {
  // A refused notification, such as a repeated like, changes no count and so sends nothing.
  if (addNotification(context.state, to, { ...notification, timestamp: tick(context.state) }))
    pushNotificationCounts(context, to);
};

/** What has no subject of its own is grouped by day. */
const today = () => new Date().toISOString().slice(0, 10);

const reactorsOf = { 'quib-reaction': 'likedBy', requib: 'requibbedBy', 'quib-tip': 'tips' } as const;

export const reactionTo = (quib: Quib, type: keyof typeof reactorsOf, actor: Person) => ({
  type,
  groupKey: quib.hash,
  id: String(actor.zun),
  actor,
  quib,
  // Looks at the quib's current reactions at each call, so taking a like back needs no change to
  // the inbox.
  stillHolds: () => quib[reactorsOf[type]].has(actor.zun),
});

export const notifyOfReaction = (context: Context, ...reaction: Parameters<typeof reactionTo>) =>
  notify(context, reaction[0].author, reactionTo(...reaction));

/**
 * With the day as group key and the follower as id, following again on the same UTC day adds
 * nothing new, while the next day can.
 */
export const notifyOfFollow = (context: Context, actor: Person, followee: Person) =>
  notify(context, followee, {
    type: 'follow',
    groupKey: today(),
    id: String(actor.zun),
    actor,
    stillHolds: () => actor.follows.has(followee.zun),
  });

/** Each person hears of a quib once, for the most personal reason. */
export const notifyOfQuib = (context: Context, quib: Quib) => {
  const { state } = context;
  const { author: actor, hash: id, parent, channel } = quib;
  const told = new Set<Person>();
  // By default a quib forms a group of its own; the calls that pass a key gather a day's quibs in
  // one group.
  const tell = (people: Person[], type: NotificationGroupType, groupKey = id) => {
    for (const person of people) {
      if (!told.has(person)) notify(context, person, { type, groupKey, id, actor, quib });
      // Marked as told even if notify refused. Someone who doesn't want replies is thus not told
      // of the same quib as a mention instead.
      told.add(person);
    }
  };
  const quoted = quib.quotes.map(({ author }) => author);
  const mentioned = usernamesIn(quib.text).flatMap(username => findByUsername(state, username) ?? []);
  // The order of these calls is the order of precedence: a reply that also mentions its parent's
  // author arrives as quib-reply only.
  if (parent) tell([parent.author], 'quib-reply');
  tell(quoted, 'quib-quote');
  tell(mentioned, 'quib-mention');
  // Replies go no further than the people they address; subscribers and channels hear of top-level
  // quibs only.
  if (parent) return;
  const subscribers = [...allPeople(state).values()].filter(({ notifiedOf }) => notifiedOf.has(actor.zun));
  tell(subscribers, 'new-quib', today());
  if (channel) tell(peopleOf(state, channel.notifies), 'new-quib-in-channel', `${channel.key}:${today()}`);
};

export const notifyOfPin = (context: Context, actor: Person, quib: Quib, channel: Channel) => {
  // The Set keeps someone who is both member and follower from being handled twice. The actor
  // needs no exclusion here, as addNotification turns down one's own actions.
  for (const person of peopleOf(context.state, new Set([...channel.members, ...channel.followers])))
    notify(context, person, {
      type: 'channel-pinned-quib',
      groupKey: channel.key,
      id: quib.hash,
      actor,
      quib,
    });
};
