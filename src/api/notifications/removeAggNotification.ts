import type { InfiniteData, QueryClient } from '@tanstack/react-query';
import { editEveryQueryData } from '@/api/cache/editQueryData';
import type { Result } from '@/api/operations/operation';
import type { NotificationGroupRecord, NotificationPreviewItem } from '@/api/records/NotificationGroupRecord';
import { buildNotificationsForTabKey } from './notificationsForTab';
import { buildNotificationsInGroupKey } from './notificationsInGroup';

type Pages<Entry> = InfiniteData<Result<{ notifications: Entry[] }>>;

/** Replaces each matching entry with what `edit` returns. Pages without a match keep their identity. */
const editEntries =
  <Entry>(matches: (entry: Entry) => boolean, edit: (entry: Entry) => Entry[]) =>
  (data: Pages<Entry>) => {
    const pages = data.pages.map(page => {
      if (!page.result.notifications.some(matches)) return page;
      const notifications = page.result.notifications.flatMap(entry =>
        matches(entry) ? edit(entry) : [entry],
      );
      return { ...page, result: { ...page.result, notifications } };
    });
    return pages.every((page, index) => page === data.pages[index]) ? data : { ...data, pages };
  };

/** Takes one notification out of every cached tab and expanded list. */
export const removeAggNotification = (
  queryClient: QueryClient,
  { type, id }: { type: string; id: string },
) => {
  const isRemoved = (item: NotificationPreviewItem) => item.id === id;
  editEveryQueryData(
    queryClient,
    buildNotificationsForTabKey(),
    editEntries<NotificationGroupRecord>(
      group => group.type === type && group.previewItems?.some(isRemoved),
      group => {
        const previewItems = group.previewItems.filter(item => !isRemoved(item));
        const totalItemCount = group.totalItemCount - 1;
        return previewItems.length || totalItemCount > 0 ? [{ ...group, previewItems, totalItemCount }] : [];
      },
    ),
  );
  editEveryQueryData(
    queryClient,
    buildNotificationsInGroupKey({ type }),
    editEntries(isRemoved, () => []),
  );
};
