import type { UserRecord } from './UserRecord';

/** A part in a channel that someone offered the viewer. */
export type ChannelInvite = { inviter?: UserRecord; role: 'member' | 'moderator' };

export type ChannelDetails = {
  lead?: UserRecord;
  moderator?: UserRecord;
  viewerContext?: { invite?: ChannelInvite };
};
