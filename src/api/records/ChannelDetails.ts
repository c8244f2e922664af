import type { UserRecord } from './UserRecord';

/** A channel role that the viewer was invited to. */
export type ChannelInvite = { inviter?: UserRecord; role: 'member' | 'moderator' };

export type ChannelDetails = {
  lead?: UserRecord;
  moderator?: UserRecord;
  viewerContext?: { invite?: ChannelInvite };
};
