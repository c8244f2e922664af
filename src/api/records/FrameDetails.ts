import type { UserRecord } from './UserRecord';

/** Where a mini app's server reaches the user, and the token that lets it. */
type NotificationDetails = { url: string; token: string };

type FrameViewerContext = {
  favorited?: boolean;
  notificationsEnabled?: boolean;
  notificationDetails?: NotificationDetails;
};

/** A mini app. */
export type FrameDetails = {
  /** Host name without scheme; the mini app's identity. */
  domain: string;
  name: string;
  iconUrl?: string;
  homeUrl: string;
  imageUrl?: string;
  buttonTitle?: string;
  splashImageUrl?: string;
  splashBackgroundColor?: string;
  author?: UserRecord;
  supportsNotifications?: boolean;
  viewerContext?: FrameViewerContext;
};
