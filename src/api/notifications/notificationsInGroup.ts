import { pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { type NotificationPreviewItem, wholeQuibsOf } from '@/api/records/NotificationGroupRecord';
import type { UserRecord } from '@/api/records/UserRecord';

type Group = { groupId: string; type: string };

const notificationsInGroup = pagedFamily({
  key: ({ type, groupId }: Partial<Group>) => compactQueryKey(['notificationsInGroup', type, groupId]),
  fetch: async ({ apiClient, merge }, { groupId, type }: Group, cursor) => {
    const { data } = await apiClient.getNotificationsInGroup({ cursor, groupId, limit: 15, type });
    merge.users(data.result.notifications.flatMap(item => item?.actor ?? []));
    merge.quibs(wholeQuibsOf(data.result.notifications));
    return data;
  },
  itemsOf: page => page.result.notifications,
  idOf: (item: NotificationPreviewItem) => item.id,
});

export const {
  buildKey: buildNotificationsInGroupKey,
  useWithRefreshOnMount: useNotificationsInGroupWithRefreshOnMount,
} = notificationsInGroup;

export const { useWithRefreshOnMount: useNotificationActorsInGroupWithRefreshOnMount } = pagedFamily({
  key: ({ type, groupId }: Partial<Group>) => compactQueryKey(['notificationActorsInGroup', type, groupId]),
  fetch: async ({ apiClient, merge }, { groupId, type }: Group, cursor) => {
    const { data } = await apiClient.getNotificationActorsInGroup({ cursor, groupId, limit: 15, type });
    merge.users(data.result.actors);
    return data;
  },
  itemsOf: page => page.result.actors,
  idOf: (actor: UserRecord) => actor.zun,
});
