import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useChannelActions } from '@/api/channels/useChannelActions';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { trackError } from '@/errors/trackError';

/** The follow and notification toggles for buttons. A failed one flips back and is reported. */
export const useChannelToggles = (channel: ChannelRecord, location: string) => {
  const { zun } = useCurrentUser_UNSAFE();
  const { following, toggleFollowing, notified, toggleNotified } = useChannelActions({
    channel,
    zun,
    location,
  });
  return {
    isFollowing: !!following,
    toggleFollowing: () => toggleFollowing().catch(trackError),
    isNotified: !!notified,
    toggleNotified: () => toggleNotified().catch(trackError),
  };
};
