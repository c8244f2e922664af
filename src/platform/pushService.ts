/*
 * Connects push notifications to `expo-notifications`: the permission, the token, the Android
 * channel and what is shown while the app is in the foreground.
 */
import { isDevice } from 'expo-device';
import {
  AndroidImportance,
  addPushTokenListener,
  getDevicePushTokenAsync,
  getPermissionsAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
  unregisterForNotificationsAsync,
} from 'expo-notifications';
import { Platform } from 'react-native';
import type { PushService } from './deviceServices';

export const pushService: PushService = {
  isSupported: true,
  isPhysicalDevice: isDevice,
  readPermission: () => getPermissionsAsync(),
  // This is the token of the platform's own push service, not an Expo push token.
  fetchToken: async () => (await getDevicePushTokenAsync()).data,
  unregister: unregisterForNotificationsAsync,
  // Channels exist only on Android; elsewhere this resolves without doing anything.
  prepareChannel: async () => {
    if (Platform.OS === 'android')
      await setNotificationChannelAsync('default', { name: 'default', importance: AndroidImportance.MAX });
  },
  onTokenChange: listener => {
    const subscription = addPushTokenListener(({ data }) => listener(data));
    return () => subscription.remove();
  },
  presentWhen: shouldShow => {
    // There is one handler at a time, so a later call replaces the earlier one.
    setNotificationHandler({
      handleNotification: async notification => {
        // Asked once for each notification, so banner, list, sound and badge agree.
        const show = shouldShow(notification);
        return { shouldShowBanner: show, shouldShowList: show, shouldPlaySound: show, shouldSetBadge: show };
      },
    });
    // Without a handler, notifications that arrive in the foreground aren't shown.
    return () => setNotificationHandler(null);
  },
};
