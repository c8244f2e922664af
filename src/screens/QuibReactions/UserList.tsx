/*
 * Renders users as a paged list without their bios. The caller owns the data and passes in the
 * functions that refetch it or fetch the next page, so the list itself keeps no copy of the users.
 */
import { FlashList } from '@shopify/flash-list';
import type { UserRecord } from '@/api/records/UserRecord';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { useReportErrorOnDuplicateKeys } from '@/components/lists/useReportErrorOnDuplicateKeys';
import { Empty } from '@/components/states/Empty';
import { User } from '@/components/users/User';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';

const renderUser = ({ item }: { item: UserRecord }) => <User user={item} hideBio />;

export const UserList = ({
  name,
  users,
  emptyMessage,
  refetch,
  fetchNextPage,
}: {
  /** What reports call the list. */
  name: string;
  users: readonly UserRecord[];
  emptyMessage: string;
  refetch: () => Promise<unknown>;
  fetchNextPage: () => Promise<unknown>;
}) => {
  // Pulling down runs the same refetch as the button of the empty state, which is drawn instead of
  // the list.
  const { refreshControl } = usePullToRefreshInfinite({ refetch });
  // Runs before the early return, as hooks must, and so also sees an empty array.
  useReportErrorOnDuplicateKeys(name, users, userKeyExtractor);
  if (!users.length) return <Empty message={emptyMessage} refresh={refetch} />;
  return (
    <FlashList
      data={users}
      renderItem={renderUser}
      keyExtractor={userKeyExtractor}
      refreshControl={refreshControl}
      onEndReached={fetchNextPage}
      onEndReachedThreshold={onEndReachedThreshold}
    />
  );
};
