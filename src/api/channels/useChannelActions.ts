/*
 * Offers a channel header its two current states and a toggle for each. Every toggle picks the
 * opposite write from the viewer context of the record passed in, and an undefined state counts as
 * off.
 */
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { useCreateFeedFollow, useDeleteFeedFollow } from './channelFollows';
import { useDisableChannelNotifications, useEnableChannelNotifications } from './channelNotifications';

/** The follow and notification toggles of a channel header. */
export const useChannelActions = ({
  channel: { key, viewerContext },
  zun,
  location,
}: {
  channel: ChannelRecord;
  zun: number;
  location?: string;
}) => {
  // All four hooks run on every render, as React requires; the choice between them is made only
  // when a toggle is called.
  const createFeedFollow = useCreateFeedFollow();
  const deleteFeedFollow = useDeleteFeedFollow();
  const enableNotifications = useEnableChannelNotifications();
  const disableNotifications = useDisableChannelNotifications();
  const following = viewerContext?.following;
  const notified = viewerContext?.enableNotifications;
  return {
    following,
    // Goes by the state at the time of the render, so a second call before the next render sends
    // the same write again.
    toggleFollowing: () =>
      following
        ? deleteFeedFollow({ feedKey: key, zun, location })
        : createFeedFollow({ feedKey: key, location }),
    notified,
    toggleNotified: () => (notified ? disableNotifications : enableNotifications)({ channelKey: key }),
  };
};
