/*
 * Describes what passes from the app to a running mini app: the context it reads, the events it is
 * sent and the errors that end a call. buildHost exposes the context, sends events through Emit
 * and throws these error classes when a request to be added fails.
 */
import type { NotificationDetails } from '@/api/records/FrameDetails';
import type { UserLocation } from '@/api/records/UserRecord';
import type { ServerEvent } from './schemas';

/** Where a mini app was opened from. */
export type MiniAppLocationContext =
  | { type: 'quib_embed'; embed: string; quib: { zun: number; hash: string } }
  | { type: 'notification'; notification: { notificationId: string; title: string; body: string } }
  | { type: 'launcher' }
  | { type: 'dev_preview' };

/** What a running mini app reads as its context. */
export type MiniAppContext = {
  user: { zun: number; username?: string; displayName?: string; pfpUrl?: string; location?: UserLocation };
  location?: MiniAppLocationContext;
  client: {
    clientZun: number;
    added: boolean;
    safeAreaInsets: Record<'top' | 'left' | 'right' | 'bottom', number>;
    notificationDetails?: NotificationDetails;
  };
};

/**
 * These names are the reasons in a frame_add_rejected event.
 */
type AddRejection = 'rejected_by_user' | 'invalid_domain_manifest';

/** What the app tells a running mini app. */
export type HostEvent =
  | ServerEvent
  | { event: 'primary_button_clicked' }
  | { event: 'frame_add_rejected'; reason: AddRejection }
  | { event: 'eip6963:announceProvider'; info: Record<'name' | 'icon' | 'rdns' | 'uuid', string> };

export type Emit = (event: HostEvent) => void;

/**
 * Used when a page calls ready with null or undefined; other values are checked as they are.
 */
export const DEFAULT_READY_OPTIONS = { disableNativeGestures: false };

export const AddFrame = {
  RejectedByUser: class extends Error {
    /**
     * A field is set after the Error constructor has run, so it replaces a message passed to that
     * constructor.
     */
    override message = 'The user declined to add the mini app';
  },
  InvalidDomainManifest: class extends Error {
    override message = 'The domain has no valid manifest';
  },
};

export const SignIn = {
  RejectedByUser: class extends Error {
    override message = 'The user declined to sign in';
  },
};
