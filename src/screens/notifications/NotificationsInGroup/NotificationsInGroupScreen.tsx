/*
 * Shows the items of one notification group as a paged list that can be pulled to refresh. The
 * query's pages are reduced to items that have a row, one for each key, and that same array feeds
 * the list, the view timers and the check that closes the screen once it has been emptied. The
 * list sits inside the providers for analytics and row actions, so its rows can use both.
 */
import { EventingProvider } from '@/analytics/EventingProvider';
import { useNotificationsInGroupWithRefreshOnMount } from '@/api/notifications/notificationsInGroup';
import {
  extractNotificationTabFromGroupId,
  type NotificationPreviewItem,
} from '@/api/records/NotificationGroupRecord';
import { PagedList } from '@/components/lists/PagedList';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { useViewTimers } from '@/components/lists/useViewTimers';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { useUnmediatedNavigation } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { useVideoFeedViewablilityPairs } from '@/state/VideoFeedViewablility';
import { useWasEverTrue } from '@/utilities/hooks';
import { uniqueBy } from '@/utilities/uniqueBy';
import { NotificationActionsProvider } from '../rows/NotificationActions';
import { useHeaderTitle } from '../useHeaderTitle';
import { ExpandedItem, hasRow, itemKeyOf } from './ExpandedItem';

/**
 * Defined outside the component, so the list gets the same function on each render.
 */
const renderItem = ({ item }: { item: NotificationPreviewItem }) => <ExpandedItem item={item} />;

/** Only with focus: `pop` closes the top screen, which may be the channel whose invite was just answered. */
const useLeaveWhenEmptied = (hasItems: boolean) => {
  const { pop } = useUnmediatedNavigation();
  // A group that is empty from the start stays open and shows the empty message; it must have had
  // items first.
  const isEmptied = useWasEverTrue(hasItems) && !hasItems;
  useOnFocus(() => {
    if (isEmptied) pop();
  }, String(isEmptied));
};

const NotificationsInGroup = ({ route }: ScreenProps<'NotificationsInGroup'>) => {
  const { groupId, type, title } = route.params;
  useHeaderTitle(title);
  const query = useNotificationsInGroupWithRefreshOnMount({ groupId, type });
  const items = uniqueBy(query.flatData?.filter(hasRow) ?? [], itemKeyOf);
  const { refreshControl } = usePullToRefreshInfinite(query);
  const viewabilityPairs = useViewTimers(useVideoFeedViewablilityPairs(), items, itemKeyOf);
  // A further page counts as items, since the loaded pages may hold nothing but items without a
  // row, and closing then would be too early.
  useLeaveWhenEmptied(items.length > 0 || query.hasNextPage);

  return (
    <EventingProvider
      on={`notifications-${extractNotificationTabFromGroupId(groupId)}`}
      notificationType={type}
    >
      <NotificationActionsProvider>
        <PagedList
          name="NotificationsInGroup"
          items={items}
          renderItem={renderItem}
          keyExtractor={itemKeyOf}
          query={query}
          emptyIcon="bell"
          emptyMessage="No notifications yet."
          refreshControl={refreshControl}
          viewabilityConfigCallbackPairs={viewabilityPairs}
        />
      </NotificationActionsProvider>
    </EventingProvider>
  );
};

export const NotificationsInGroupScreen = buildScreen({ name: 'NotificationsInGroup' }, NotificationsInGroup);
