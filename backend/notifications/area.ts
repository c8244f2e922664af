import type { Area } from '../core/area';
import { done, type Handlers } from '../core/handler';
import { contactsHandlers, deviceHandlers } from './devices';
import { unseenCounts } from './unseen';

const handlers: Handlers = {
  getUnseen: context => ({ result: unseenCounts(context) }),
  getNotificationsForTab: () => ({ result: { notifications: [] } }),
  markAllNotificationsRead: () => done,
  markAllTabNotificationsSeen: () => done,
  setLastCheckedTimestamp: () => done,
};

export const notificationsArea: Area = {
  handlers: [handlers, contactsHandlers],
  accountHandlers: [deviceHandlers],
  appContext: () => ({
    notificationTabsV2: [
      { id: 'priority', name: 'Priority' },
      { id: 'all', name: 'All' },
    ],
  }),
};
