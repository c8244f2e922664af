import { setBadgeCountAsync } from 'expo-notifications';

/** Sets the app icon's badge count; some launchers don't support it. */
export const setAppBadge = (count: number) => {
  setBadgeCountAsync(count).catch(() => {});
};
