import type { CatalogueAction } from './QuibAction';

/** An action of another service that the user can run on any quib. */
export type QuibAction = CatalogueAction & { id: string };

export type NotificationTab = { id: string; name: string };

export type NewUserStatus = {
  showFollowInstructions?: boolean;
  targetFollowingCount?: number;
  showFollowsBanner?: boolean;
};

/** App-wide settings and limits of the signed-in user. */
export type UserAppContextRecord = {
  canAddLinks?: boolean;
  showConnectedApps?: boolean;
  adminForChannelKeys?: string[];
  modOfChannelKeys?: string[];
  canUploadVideo?: boolean;
  statsigEnabled?: boolean;
  shouldPromptForUserFollowsSyncContacts?: boolean;
  quibActions?: QuibAction[];
  canAddQuibAction?: boolean;
  notificationTabsV2?: NotificationTab[];
  enabledVideoAutoplay?: boolean;
  regularQuibByteLimit?: number;
  longQuibByteLimit?: number;
  newUserStatus?: NewUserStatus;
  userBoost?: { endsAt: number };
  higherClientEventSamplingRateEnabled?: boolean;
  emailLoginDisabled?: boolean;
};
