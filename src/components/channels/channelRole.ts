/*
 * Works out the viewer's role in a channel from the app context and, for plain members, from the
 * channel record.
 */
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { useUserAppContext } from '@/state/UserAppContext';

export type ManagerRole = 'owner' | 'moderator';
export type ViewerChannelRole = ManagerRole | 'member';

export const isManager = (role: string | undefined): role is ManagerRole =>
  role === 'owner' || role === 'moderator';

export const useChannelModOrOwner = (channelKey: string): ManagerRole | undefined => {
  const { adminForChannelKeys, modOfChannelKeys } = useUserAppContext();
  // Checked first, so a channel that is in both sets gives "owner".
  if (adminForChannelKeys.has(channelKey)) return 'owner';
  return modOfChannelKeys.has(channelKey) ? 'moderator' : undefined;
};

/**
 * Membership counts only when the viewer doesn't manage the channel.
 */
export const useUserChannelRole = ({ key, viewerContext }: ChannelRecord): ViewerChannelRole | undefined =>
  useChannelModOrOwner(key) ?? (viewerContext?.isMember ? 'member' : undefined);
