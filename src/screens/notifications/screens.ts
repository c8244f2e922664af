import type { ScreenTable } from '@/components/screen/buildScreen';
import { NotificationActorsInGroupScreen } from './NotificationActorsInGroup/NotificationActorsInGroupScreen';
import { NotificationsScreen } from './Notifications/NotificationsScreen';
import { NotificationsInGroupScreen } from './NotificationsInGroup/NotificationsInGroupScreen';

export const notificationsScreens = {
  Notifications: () => NotificationsScreen,
  NotificationsInGroup: () => NotificationsInGroupScreen,
  NotificationActorsInGroup: () => NotificationActorsInGroupScreen,
} satisfies ScreenTable;
