import type { UserRecord } from './UserRecord';

export type ChannelRole = 'owner' | 'moderator' | 'member';

export type ChannelUserRelation =
  ChannelRole | 'pending-moderator' | 'pending-member' | 'user-follower' | 'channel-follower' | 'none';

export type ChannelUserContext = {
  role: ChannelRole | 'none';
  banned?: boolean;
  /** Was removed from the channel before. */
  restricted?: boolean;
};

/** A person in one of a channel's user lists. */
export type ChannelUser = {
  user: UserRecord;
  relation: ChannelUserRelation;
  channelContext: ChannelUserContext;
};
