import type { PermissionResponse } from 'expo';
import type { Notification, NotificationPermissionsStatus } from 'expo-notifications';

type Stop = () => void;

export type PushService = {
  /** Whether the platform delivers pushes at all. */
  isSupported: boolean;
  isPhysicalDevice: boolean;
  readPermission: () => Promise<NotificationPermissionsStatus>;
  fetchToken: () => Promise<string | undefined>;
  /** Ends the delivery of pushes to this device, until a token is fetched again. */
  unregister: () => Promise<void>;
  /** Creates Android's default notification channel. */
  prepareChannel: () => Promise<void>;
  onTokenChange: (listener: (token: string) => void) => Stop;
  /** Decides which pushes are shown while the app is in the foreground. */
  presentWhen: (shouldShow: (notification: Notification) => boolean) => Stop;
};

export type StoredContact = { contactType: string; emails: string[]; name?: string; phoneNumbers: string[] };

export type AddressBook = {
  isPhysicalDevice: boolean;
  readPermission: () => Promise<PermissionResponse>;
  /** Sorted by last name. */
  readContacts: () => Promise<StoredContact[]>;
};

export type KnownPoint = { latitude: number; longitude: number };

/** Permissions are status texts, such as "granted" and "denied". */
export type PositionService = {
  readPermission: () => Promise<string>;
  requestPermission: () => Promise<string>;
  /** At the lowest accuracy. */
  watch: (listener: (point: KnownPoint) => void) => Promise<Stop>;
};
