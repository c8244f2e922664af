import type { Notification } from 'expo-notifications';

/** The browser gets no push notifications. */
export const onNotificationTap = (_listener: (notification: Notification) => void) => () => {};
