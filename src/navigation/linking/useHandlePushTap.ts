/*
 * Reacts to a tap on a push notification: it records the tap, waits until the navigation can take
 * actions, invalidates the affected notification list and opens the target. The subscription is
 * made once, while its handler sees the values of the latest render. An early return leaves the
 * user where they are, with the tap already recorded.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { invalidate } from '@/api/cache/invalidate';
import { buildNotificationsForTabKey } from '@/api/notifications/notificationsForTab';
import { buildNotificationsInGroupKey } from '@/api/notifications/notificationsInGroup';
import { NavigatorNotReadyForPushNotificationError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { getPushNotificationData } from '@/platform/getPushNotificationData';
import { onNotificationTap } from '@/platform/notificationTaps';
import { useUnmediatedNavigation } from '@/routing/useNavigationMethods';
import { canOpen, useOpenResolution } from '@/routing/useOpenResolution';
import { type PushPayload, resolvePushTap } from './resolvePushTap';
import { waitForNavigation } from './waitForNavigation';

/** Opens the target of a tapped push notification. */
export const useHandlePushTap = () => {
  const isSignedIn = useIsSignedIn();
  const { trackEvent } = useAnalytics();
  const actions = useUnmediatedNavigation({ isFromPushNotification: true });
  const openResolution = useOpenResolution();
  const queryClient = useQueryClient();

  const handle = useEffectEvent(async (payload: PushPayload) => {
    // The defaults serve the analytics event and the error report; resolvePushTap gets the payload
    // as it came.
    const { type = 'unknown', id = 'unknown' } = payload;
    trackEvent(MobileAmpEvent.OpenPushNofitication, { type, id });
    if (!isSignedIn) return;
    // waitForNavigation polls up to 50 times, 50 ms apart, so a tap is given up after about 2.5
    // seconds.
    if (!(await waitForNavigation())) {
      trackError(new NavigatorNotReadyForPushNotificationError({ type: String(type) }));
      return;
    }
    const resolution = resolvePushTap(payload);
    if (!canOpen(resolution)) return;
    // A list that is cached, or on screen already, lacks what the push is about.
    const screen = resolution.type !== 'prompt' && resolution.name;
    // Not awaited, so that the screen opens without waiting for the list.
    if (screen === 'Notifications') void invalidate(queryClient, buildNotificationsForTabKey());
    if (screen === 'NotificationsInGroup') void invalidate(queryClient, buildNotificationsInGroupKey());
    openResolution(resolution, actions);
  });

  // The empty dependencies are enough because handle is an effect event. A notification without
  // data counts as an empty payload.
  useEffect(
    () => onNotificationTap(notification => void handle(getPushNotificationData(notification) ?? {})),
    [],
  );
};
