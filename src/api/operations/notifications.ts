import type { NotificationGroupRecord, NotificationPreviewItem } from '@/api/records/NotificationGroupRecord';
import type { UnseenCounts } from '@/api/records/Unseen';
import type { UserRecord } from '@/api/records/UserRecord';
import type { StoredContact } from '@/platform/deviceServices';
import { bare, del, get, type Page, post, put } from './operation';

export const notificationsOperations = {
  getNotificationsForTab: get<{ tab: string } & Page, { notifications: NotificationGroupRecord[] }>(
    '/v1/notifications-for-tab',
  ),
  uploadContacts: post<{ contacts: StoredContact[] }, { success: boolean }>('/v2/contacts'),
  deleteContacts: bare.del<{ success: boolean }>('/v2/contacts'),
  registerDevice: put<{
    deviceId: string;
    deviceModel?: string;
    deviceName?: string;
    deviceOs?: string;
    deviceToken?: string;
    notificationsSystemEnabled?: boolean;
  }>('/v2/devices'),
  unregisterDevice: del<{ deviceId: string; deviceToken?: string }>('/v2/devices'),
  markAllNotificationsRead: bare.put('/v2/mark-all-notifications-read'),
  markAllTabNotificationsSeen: put<{ tab: string }>('/v2/mark-tab-notifications-seen'),
  ingestNotificationFeedback: post<{ notificationType: string; feedbackType: string }>(
    '/v2/notification-feedback',
  ),
  getNotificationsInGroup: get<
    { groupId: string; type: string } & Page,
    { notifications: NotificationPreviewItem[] }
  >('/v2/notification-group'),
  getNotificationActorsInGroup: get<{ groupId: string; type: string } & Page, { actors: UserRecord[] }>(
    '/v2/notification-group-actors',
  ),
  setLastCheckedTimestamp: bare.put('/v2/set-last-checked-timestamp'),
  getUnseen: bare.get<UnseenCounts>('/v2/unseen'),
  setContactsDeviceState: post<{
    deviceId?: string;
    enabled?: boolean;
    localStorageSize?: number;
    nextUploadIndex?: number;
    lastUploadTimestamp?: number;
  }>('/v2/update-contacts-device-state'),
};
