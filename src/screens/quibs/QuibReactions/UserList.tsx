/*
 * Wraps the paged list for user records, adding the row, the key and a pull-to-refresh control
 * driven by the same query that the list receives.
 */
import type { ComponentProps } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import { PagedList } from '@/components/lists/PagedList';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { User } from '@/components/users/User';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';

/**
 * Kept outside the component so that renderItem is the same function on every render.
 */
const renderUser = ({ item }: { item: UserRecord }) => <User user={item} hideBio />;

type UserListProps = Pick<
  ComponentProps<typeof PagedList<UserRecord>>,
  'name' | 'items' | 'emptyMessage' | 'query'
>;

export const UserList = (list: UserListProps) => {
  const { refreshControl } = usePullToRefreshInfinite(list.query);
  return (
    <PagedList
      {...list}
      renderItem={renderUser}
      keyExtractor={userKeyExtractor}
      refreshControl={refreshControl}
    />
  );
};
