/*
 * Shows a channel with a follow button and records each follow as a notification click. It relies
 * on `usePerformPress`, so it has to be rendered inside a `NotificationActionsProvider`.
 */
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { ListChannel } from '@/components/channels/ListChannel';
import { usePerformPress } from './NotificationActions';

export const FollowableChannel = ({
  type,
  channel,
  style,
}: {
  type: string;
  channel: ChannelRecord;
  style: 'notification' | 'notification-vertical';
}) => {
  const perform = usePerformPress();
  const trackFollow = (follow: boolean) => {
    // Unfollowing isn't recorded. The press has no action, so `perform` does nothing but send the
    // event.
    if (follow) perform({ click: { type, channelKey: channel.key, action: 'follow channel' } });
  };
  return (
    <ListChannel
      channel={channel}
      style={style}
      actionComponent="follow-button"
      onFollowCallback={trackFollow}
    />
  );
};
