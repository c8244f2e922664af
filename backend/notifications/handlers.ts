/*
 * Answers the signed-in viewer's notification calls. The reading handlers derive groups or unseen
 * counts from state, and the paged ones cut a page before building records, so only the entries of
 * that page are converted. The writing handlers touch nothing but the viewer's inbox: a seen time
 * per tab, a list of check times, and a set of unwanted types.
 */
import { extractNotificationTabFromGroupId } from '@/api/records/NotificationGroupRecord';
import type { ViewerContext } from '../core/backend';
import { tick } from '../core/clock';
import { done, found, type Handlers, HttpError, pageOf } from '../core/handler';
import { userRecord } from '../users/records';
import { everyTab, groupsOf, tabsOf } from './groups';
import { groupRecord, itemRecord } from './records';
import { inboxOf } from './state';
import { unseenCounts } from './unseen';

/**
 * Searches everyTab, not the viewer's own tabsOf, so an id isn't checked against the grouping the
 * viewer has chosen.
 */
const tabOf = (id?: string) =>
  found(
    everyTab.find(tab => tab.id === id),
    'tab',
  );

/** Empty for a group whose last notification has gone. */
const notificationsIn = ({ state, viewer }: ViewerContext, groupId: string) =>
  groupsOf(state, viewer, tabOf(extractNotificationTabFromGroupId(groupId))).get(groupId) ?? [];

const markSeen = ({ state, viewer }: ViewerContext, tab: string) => {
  // A tab with seenWith keeps its seen time under that other id, so both are marked together.
  // Without it the tab's own id is the key.
  const { id, seenWith = id } = tabOf(tab);
  inboxOf(state, viewer).seenAt.set(seenWith, tick(state));
  return done;
};

export const notificationHandlers: Handlers = {
  getUnseen: context => ({ result: unseenCounts(context) }),

  getNotificationsForTab: ({ input, viewer, state }) => {
    const { page, next } = pageOf([...groupsOf(state, viewer, tabOf(input.tab))], input);
    return { result: { notifications: page.map(group => groupRecord(state, group, viewer)) }, next };
  },
  getNotificationsInGroup: context => {
    const { input, viewer, state } = context;
    const { page, next } = pageOf([...notificationsIn(context, input.groupId)], input);
    return { result: { notifications: page.map(item => itemRecord(state, item, viewer)) }, next };
  },
  getNotificationActorsInGroup: context => {
    const { input, viewer, state } = context;
    // The listed people win over the actor, and a notification with neither adds nothing. The Set
    // keeps first appearances and works before paging, so nobody turns up on two pages of one
    // list.
    const actors = new Set(
      notificationsIn(context, input.groupId).flatMap(({ actor, listed }) => listed ?? actor ?? []),
    );
    const { page, next } = pageOf([...actors], input);
    return { result: { actors: page.map(actor => userRecord(state, actor, viewer)) }, next };
  },

  // Marks only the viewer's first tab; the others keep their counts unless they share its seen
  // time.
  markAllNotificationsRead: context => markSeen(context, tabsOf(context.state, context.viewer)[0].id),
  markAllTabNotificationsSeen: context => markSeen(context, context.input.tab),
  setLastCheckedTimestamp: ({ viewer, state }) => {
    // Appended rather than overwritten, because groupRecord skips the most recent checks and needs
    // an older one to fall back on.
    inboxOf(state, viewer).checkedAt.push(tick(state));
    return done;
  },
  ingestNotificationFeedback: ({ input, viewer, state }) => {
    if (input.feedbackType !== 'see-fewer') throw new HttpError(400, 'invalid_feedback_type');
    // addNotification refuses this type from now on. What is already in the inbox stays there.
    inboxOf(state, viewer).unwantedTypes.add(input.notificationType);
    return done;
  },
};
