import type { UserRecord } from './UserRecord';

/** A channel role that the viewer was invited to. */
export type ChannelInvite = { inviter?: UserRecord; role: 'member' | 'moderator' };

export type ChannelDetails = {
  lead?: UserRecord;
  moderator?: UserRecord;
  viewerContext?: { invite?: ChannelInvite };
};

export type ChannelSettings = { key: string; publicQuibbing?: boolean };

export type ChannelCreationInfo = {
  channelCreationPossible: boolean;
  /** Why creation is not possible. */
  infoMessage?: string;
  zintsCostPerYear: number;
  zintsBalance: number;
};
