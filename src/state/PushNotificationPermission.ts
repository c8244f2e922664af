/*
 * Declares the shape of the push permission state, a context for it and the hook that reads it.
 * Without a value from a provider, notifications count as disabled and there is neither a token
 * nor a permission.
 */
import type { NotificationPermissionsStatus } from 'expo-notifications';
import { createContext, use } from 'react';
import { forwarded } from '@/utilities/forwardedContexts';

export type PushNotificationPermission = {
  deviceToken?: string;
  permission?: NotificationPermissionsStatus;
  pushNotificationsEnabled: boolean;
  forceRegisterDeviceToken: () => Promise<void>;
  registerDeviceToken: () => Promise<void>;
  unregisterDeviceToken: () => Promise<void>;
  /** Stores the result of a permission request made elsewhere. */
  setPermission: (permission: NotificationPermissionsStatus) => void;
};

export const PushNotificationPermissionContext = forwarded(
  createContext<PushNotificationPermission>({
    pushNotificationsEnabled: false,
    // The defaults are async, so callers can await them or chain onto them just as with the real
    // functions.
    forceRegisterDeviceToken: async () => {},
    registerDeviceToken: async () => {},
    unregisterDeviceToken: async () => {},
    setPermission: () => {},
  }),
);

export const usePushNotificationPermission = () => use(PushNotificationPermissionContext);
