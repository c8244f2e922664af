import type { Notification } from 'expo-notifications';
import { getPushNotificationData } from '@/platform/getPushNotificationData';
import type { FocusedScreen } from '@/state/FocusedScreen';

/** A push that arrives in the foreground is shown, unless it is about the conversation on screen. */
export const shouldPresentPush = (
  notification: Pick<Notification, 'request'>,
  { isSignedIn, focusedScreen }: { isSignedIn: boolean; focusedScreen?: FocusedScreen },
) => {
  if (!isSignedIn || !notification.request.content.title) return false;
  const data = getPushNotificationData(notification);
  if (data?.type !== 'unread-direct-quibs' || focusedScreen?.name !== 'PlaintextDirectQuibsConversation')
    return true;
  const { conversationId }: { conversationId?: string } = focusedScreen.params ?? {};
  return !conversationId || conversationId !== data.conversationId;
};
