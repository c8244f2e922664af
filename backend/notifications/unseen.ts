/*
 * Merges the unseen counts that the areas report into one record, over defaults of zero and empty
 * lists, and sends it to a person's open apps. If two areas report the same field, the later one
 * wins.
 */
import type { UnseenCounts } from '@/api/records/Unseen';
import type { Context, ViewerContext } from '../core/backend';
import type { Person } from '../users/state';

/** The counts of all areas together. */
export const unseenCounts = (context: ViewerContext): UnseenCounts =>
  Object.assign(
    { notificationsCount: 0, notificationTabs: [], inboxCount: 0, channelFeeds: [], zintTransactionCount: 0 },
    ...context.registry.areas.map(area => area.unseen?.(context)),
  );

/** Sends a person's current counts to their open apps. */
export const pushUnseen = (context: Context, viewer: Person) => {
  // The counts must be the recipient's, whoever caused the change, so the viewer is set
  // explicitly.
  const counts = unseenCounts({ ...context, viewer });
  const data = JSON.stringify({
    unreadNotificationsCount: counts.notificationsCount,
    inboxCount: counts.inboxCount,
    channelFeedsUnseenStatus: counts.channelFeeds,
    zintTransactionCount: counts.zintTransactionCount,
  });
  context.stream.send(viewer, { messageType: 'unseen', data });
};
