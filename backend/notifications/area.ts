/*
 * Gathers the notification handlers, the seed and the figures that the app shows outside the
 * notification list. Both the tabs in the app context and the unseen counts come from `tabsOf`, so
 * their ids agree.
 */
import type { Area } from '../core/area';
import type { ViewerContext } from '../core/backend';
import { contactsHandlers, deviceHandlers } from './devices';
import { tabsOf, unseenCountOf } from './groups';
import { notificationHandlers } from './handlers';
import { seedNotifications } from './seed';
import { inboxOf } from './state';

const boostDuration = 24 * 3_600_000;

/** A boost runs for a day from its notification. */
const userBoostOf = ({ state, viewer }: ViewerContext) =>
  [...inboxOf(state, viewer).notifications.values()]
    .filter(({ type }) => type === 'user-boost')
    .map(({ timestamp }) => ({ endsAt: timestamp + boostDuration }))
    .find(({ endsAt }) => endsAt > Date.now());

export const notificationsArea: Area = {
  seed: seedNotifications,
  handlers: [notificationHandlers, contactsHandlers],
  accountHandlers: [deviceHandlers],
  // Only `id` and `name` are sent, since a tab also carries its filter function.
  appContext: context => ({
    notificationTabsV2: tabsOf(context.state, context.viewer).map(({ id, name }) => ({ id, name })),
    userBoost: userBoostOf(context),
  }),
  // The total is the first tab's count, not a sum, because tabs can overlap: a reply is both in
  // "All" and in "Mentions".
  unseen: ({ state, viewer }) => ({
    notificationsCount: unseenCountOf(state, viewer, tabsOf(state, viewer)[0]),
    notificationTabs: tabsOf(state, viewer).map(tab => ({
      tab: tab.id,
      unseenCount: unseenCountOf(state, viewer, tab),
    })),
  }),
};
