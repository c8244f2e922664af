import type { Area } from '../core/area';
import { type AccountHandlers, done, type Handlers } from '../core/handler';
import { unseenCounts } from './unseen';

/** Also called during sign-up. */
const deviceHandlers: AccountHandlers = {
  registerDevice: () => done,
  unregisterDevice: () => done,
  setContactsDeviceState: () => done,
};

const handlers: Handlers = {
  getUnseen: context => ({ result: unseenCounts(context) }),
  getNotificationsForTab: () => ({ result: { notifications: [] } }),
  markAllNotificationsRead: () => done,
  markAllTabNotificationsSeen: () => done,
  setLastCheckedTimestamp: () => done,
};

export const notificationsArea: Area = {
  handlers: [handlers],
  accountHandlers: [deviceHandlers],
  appContext: () => ({
    notificationTabsV2: [
      { id: 'priority', name: 'Priority' },
      { id: 'all', name: 'All' },
    ],
  }),
};
