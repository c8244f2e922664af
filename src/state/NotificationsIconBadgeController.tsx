import { type PropsWithChildren, useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';
import { setAppBadge } from '@/platform/appBadge';
import { useUnseen } from './Unseen';

const refreshDelay = 2000;

/** Keeps the app icon's badge up to date, and refetches the counts when the app returns to the foreground. */
export const NotificationsIconBadgeController = ({ children }: PropsWithChildren) => {
  const { registerBadgeCountListener, refreshUnseenStatus } = useUnseen();

  useEffect(
    () =>
      registerBadgeCountListener(({ notificationsCount, inboxCount }) =>
        setAppBadge(notificationsCount + inboxCount),
      ),
    [registerBadgeCountListener],
  );

  // After a sign-out the icon must not keep the account's number.
  useEffect(() => () => setAppBadge(0), []);

  const refresh = useEffectEvent(() => void refreshUnseenStatus());
  useEffect(() => {
    let wasActive = AppState.currentState === 'active';
    const timers = new Set<ReturnType<typeof setTimeout>>();
    const subscription = AppState.addEventListener('change', appState => {
      if (appState !== 'active') return;
      if (wasActive) timers.add(setTimeout(() => refresh(), refreshDelay));
      wasActive = true;
    });
    return () => {
      subscription.remove();
      for (const timer of timers) clearTimeout(timer);
    };
  }, []);

  return children;
};
