/*
 * Combines unseen counts, stored flags and the wallet's restriction into one map of badges by tab.
 */
import type { TabName } from '@/routing/routes';
import { useUnseen } from '@/state/Unseen';
import { useWalletGeoRestricted } from '@/state/useWalletGeoRestricted';
import { framesHomeTabNudgeKey, useStoredBoolean, walletTabNudgeKey } from '@/storage/syncStorage';

/** Each tab's badge: its unread count, or a dot if it has never been opened. */
export const useTabBadges = (): { [Tab in TabName]?: number | 'dot' } => {
  const { notificationsCount, inboxCount } = useUnseen();
  const [framesHomeNudged] = useStoredBoolean(framesHomeTabNudgeKey);
  const [walletNudged] = useStoredBoolean(walletTabNudgeKey);
  const isWalletRestricted = useWalletGeoRestricted();
  // A count of zero is passed on as it is, and TabButton leaves it out. Tabs without an entry have
  // no badge.
  return {
    FramesHomeTab: framesHomeNudged ? undefined : 'dot',
    WalletTab: walletNudged || isWalletRestricted ? undefined : 'dot',
    NotificationsTab: notificationsCount,
    DirectQuibsTab: inboxCount,
  };
};
