import { useEffect, useEffectEvent } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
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

  const handle = useEffectEvent(async (payload: PushPayload) => {
    const { type = 'unknown', id = 'unknown' } = payload;
    trackEvent(MobileAmpEvent.OpenPushNofitication, { type, id });
    if (!isSignedIn) return;
    if (!(await waitForNavigation())) {
      trackError(new NavigatorNotReadyForPushNotificationError({ type: String(type) }));
      return;
    }
    const resolution = resolvePushTap(payload);
    if (canOpen(resolution)) openResolution(resolution, actions);
  });

  useEffect(
    () => onNotificationTap(notification => void handle(getPushNotificationData(notification) ?? {})),
    [],
  );
};
