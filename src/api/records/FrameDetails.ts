import type { UserRecord } from './UserRecord';

/** The URL and token that a mini app's server uses to notify the user. */
export type NotificationDetails = { url: string; token: string };

type FrameViewerContext = {
  favorited?: boolean;
  notificationsEnabled?: boolean;
  notificationDetails?: NotificationDetails;
};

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

/** The backend's verdict on a domain's manifest. */
export type DomainManifestState = {
  verified: boolean;
  message?: string;
  manifest?: string;
  decodedManifest?: { accountAssociation: { zun: number; domain: string; key: string; signature: string } };
};
