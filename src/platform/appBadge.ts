import { setBadgeCountAsync } from 'expo-notifications';

/** The number on the app's icon; some launchers have none. */
export const setAppBadge = (count: number) => {
  setBadgeCountAsync(count).catch(() => {});
};
