import {
  addNotificationResponseReceivedListener,
  clearLastNotificationResponse,
  getLastNotificationResponse,
  type Notification,
} from 'expo-notifications';

let lastTapped: string | undefined;

/** Hands over each notification that is tapped, the one that started the app too. */
export const onNotificationTap = (listener: (notification: Notification) => void) => {
  // The tap that started the app can come both ways.
  const handle = ({ notification }: { notification: Notification }) => {
    const isKnown = notification.request.identifier === lastTapped;
    lastTapped = notification.request.identifier;
    clearLastNotificationResponse();
    if (!isKnown) listener(notification);
  };
  const subscription = addNotificationResponseReceivedListener(handle);
  const first = getLastNotificationResponse();
  if (first) handle(first);
  return () => subscription.remove();
};
