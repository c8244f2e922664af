import { type PropsWithChildren, useEffect } from 'react';
import { usePrefetchAuthedResourcesContext } from '@/account/PrefetchAuthedResources';
import { usePrefetchNotificationsForTab } from '@/api/notifications/notificationsForTab';
import { useUserAppContext } from './UserAppContext';

/** Long enough for the first screen to render and send its own requests. */
const prefetchDelay = 1500;

/** Prefetches the first tab once the start-up prefetch, which purges all tabs, is over. */
export const NotificationsInboxPrefetchProvider = ({ children }: PropsWithChildren) => {
  const tab = useUserAppContext().notificationTabs?.[0]?.id;
  const { hasCompletedPrefetches } = usePrefetchAuthedResourcesContext();
  const prefetch = usePrefetchNotificationsForTab();
  useEffect(() => {
    if (!tab || !hasCompletedPrefetches) return;
    const timer = setTimeout(() => void prefetch({ tab }), prefetchDelay);
    return () => clearTimeout(timer);
  }, [tab, hasCompletedPrefetches, prefetch]);
  return children;
};
