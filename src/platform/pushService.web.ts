import type { NotificationPermissionsStatus } from 'expo-notifications';
import type { PushService } from './deviceServices';

/** A push token would need a service worker, so a browser only has a permission. */
export const pushService: PushService = {
  isSupported: false,
  isPhysicalDevice: false,
  readPermission: async () => {
    const answer = typeof Notification === 'undefined' ? 'denied' : Notification.permission;
    return {
      status: answer === 'default' ? 'undetermined' : answer,
      granted: answer === 'granted',
      canAskAgain: answer !== 'denied',
      expires: 'never',
    } as NotificationPermissionsStatus;
  },
  fetchToken: async () => undefined,
  unregister: async () => {},
  prepareChannel: async () => {},
  onTokenChange: () => () => {},
  presentWhen: () => () => {},
};
