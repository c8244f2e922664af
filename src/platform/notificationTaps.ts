import {
  addNotificationResponseReceivedListener,
  clearLastNotificationResponse,
  getLastNotificationResponse,
  type Notification,
} from 'expo-notifications';

let lastTapped: string | undefined;

/** Calls the listener for each tapped notification, including the one that launched the app. */
export const onNotificationTap = (listener: (notification: Notification) => void) => {
  // The launch tap can arrive both as the last response and as an event.
  const handle = ({ notification }: { notification: Notification }) => {
    // A notification that replaces another one has the same identifier.
    const tapped = `${notification.request.identifier} ${notification.date}`;
    const isKnown = tapped === lastTapped;
    lastTapped = tapped;
    clearLastNotificationResponse();
    if (!isKnown) listener(notification);
  };
  const subscription = addNotificationResponseReceivedListener(handle);
  const first = getLastNotificationResponse();
  if (first) handle(first);
  return () => subscription.remove();
};
