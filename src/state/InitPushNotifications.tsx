/*
 * Gives the push service a function that decides for each notification whether to present it,
 * based on the sign-in state and the focused screen.
 */
import { type PropsWithChildren, useEffect } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { pushService } from '@/platform/pushService';
import { useLatest } from '@/utilities/hooks';
import { useFocusedScreen } from './FocusedScreen';
import { shouldPresentPush } from './optIns/shouldPresentPush';

export const InitPushNotifications = ({ children }: PropsWithChildren) => {
  const latest = useLatest({ isSignedIn: useIsSignedIn(), focusedScreen: useFocusedScreen().focusedScreen });
  // Reading through latest.current spares a new registration at each change of screen.
  useEffect(
    () => pushService.presentWhen(notification => shouldPresentPush(notification, latest.current)),
    [latest],
  );
  return children;
};
