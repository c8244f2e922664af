import { setBadgeCountAsync } from 'expo-notifications';
import { Platform } from 'react-native';

let lastCount: number | undefined;

/** Sets the app icon's badge count; some launchers don't support it. */
export const setAppBadge = (count: number) => {
  // With each zero, Android removes all of the app's notifications, also those that nobody counts.
  const isRepeated = count === 0 && lastCount === 0;
  lastCount = count;
  if (isRepeated && Platform.OS === 'android') return;
  setBadgeCountAsync(count).catch(() => {});
};
