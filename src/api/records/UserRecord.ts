/** The relationship between the viewer and a user. */
export type UserViewerContext = {
  following?: boolean;
  followedBy?: boolean;
  followersYouKnow?: { users: UserRecord[]; totalCount: number };
  /** The viewer has muted or blocked the user. */
  invisible?: boolean;
  blocking?: boolean;
  blockedBy?: boolean;
  nerfed?: boolean;
  enableNotifications?: boolean;
  canSendDirectQuibs?: boolean;
  canAddToGroupDirectly?: boolean;
};

export type UserLocation = { placeId: string; description: string };

export type ConnectedAccount = { connectedAccountId: string; platform: string; username: string };

export type UserRecord = {
  zun: number;
  username?: string;
  displayName?: string;
  pfp?: { url?: string };
  profile?: {
    bio?: { text: string; mentions?: string[]; channelMentions?: string[] };
    location?: UserLocation;
    earlyWalletAdopter?: boolean;
  };
  followerCount?: number;
  followingCount?: number;
  viewerContext?: UserViewerContext;
  streak?: { channel: { key: string; imageUrl?: string }; streakCount: number };
  connectedAccounts?: ConnectedAccount[];
};

/** True unless the record says otherwise: most responses leave the field out. */
export const getCanSendDirectQuibs = ({ viewerContext }: Pick<UserRecord, 'viewerContext'>) =>
  viewerContext?.canSendDirectQuibs !== false;
