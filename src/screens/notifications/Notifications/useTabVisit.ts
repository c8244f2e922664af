import { useEffect, useRef } from 'react';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { pushService } from '@/platform/pushService';
import { useOnFocus } from '@/routing/useOnFocus';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { usePushNotificationPermission } from '@/state/PushNotificationPermission';
import { useUnseen } from '@/state/Unseen';
import { enablePushNotificationsPromptInfoKey } from '@/storage/promptKeys';
import { setPromptedForPushes, shouldPromptForPushes } from '@/storage/syncStorage';

export type TabProps = {
  tab: string;
  /** The count on the bottom tab is this tab's. */
  isLinkedToUnseen: boolean;
};

export const useHasUnseen = ({ tab, isLinkedToUnseen }: TabProps) => {
  const { notificationsCount, unseenNotificationTabs } = useUnseen();
  return unseenNotificationTabs.includes(tab) || (isLinkedToUnseen && notificationsCount > 0);
};

const usePushPrompt = () => {
  const { permission } = usePushNotificationPermission();
  const { showGlobalPrompt } = useGlobalPrompts();
  const canAsk = pushService.isSupported && (!permission || (!permission.granted && permission.canAskAgain));
  useOnFocus(() => {
    if (!canAsk || !shouldPromptForPushes()) return;
    setPromptedForPushes();
    showGlobalPrompt({ key: enablePushNotificationsPromptInfoKey });
  }, String(canAsk));
};

/** What looking at a tab does. Returns the refresh, which refetches the tab and marks it as seen. */
export const useTabVisit = ({
  refetch,
  isScrolledDown,
  ...props
}: TabProps & { refetch: () => Promise<unknown>; isScrolledDown: boolean }) => {
  const { tab, isLinkedToUnseen } = props;
  const { resetNotificationsCount, resetNotificationTabUnseenStatus } = useUnseen();
  const { trackEvent } = useAnalytics();
  const hasUnseen = useHasUnseen(props);

  // A ref, because the focus effect below reads it in the commit that sets it.
  const hadUnseen = useRef(false);
  useEffect(() => {
    if (hasUnseen) hadUnseen.current = true;
  }, [hasUnseen]);

  const hasResetCount = useRef(false);
  const resetCount = () => {
    hasResetCount.current = isLinkedToUnseen;
    if (isLinkedToUnseen) resetNotificationsCount();
  };

  const refresh = () => {
    const refetched = refetch();
    resetCount();
    if (hadUnseen.current) resetNotificationTabUnseenStatus(tab);
    return refetched;
  };

  useOnFocus(() => {
    if (hadUnseen.current && !isScrolledDown) void refresh();
    trackEvent(SharedAmpEvent.ViewNotifications, { tab });
  }, String(isScrolledDown));

  // On focus rather than on mount: a push can open a list on top of this screen, which nobody has seen then.
  useOnFocus(() => {
    if (!hasResetCount.current) resetCount();
  }, String(isLinkedToUnseen));

  usePushPrompt();
  return refresh;
};
