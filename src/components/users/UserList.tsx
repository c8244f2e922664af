import type { ReactElement } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import { PagedList, type PagedListProps } from '@/components/lists/PagedList';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { User } from './User';
import { userKeyExtractor } from './userKeyExtractor';

export type UserListProps = Pick<
  PagedListProps<UserRecord>,
  'name' | 'items' | 'query' | 'refreshControl' | 'ListHeaderComponent'
> & {
  /** A message, shown with a "Refresh" button, or a view of its own. */
  empty: string | ReactElement;
  hideBio?: boolean;
  hideFollowsYou?: boolean;
};

/** A paged list of user rows. By default a pull refetches every loaded page. */
export const UserList = ({ empty, hideBio = false, hideFollowsYou, ...list }: UserListProps) => {
  const { refreshControl } = usePullToRefreshInfinite(list.query);
  if (!list.items.length && typeof empty !== 'string') return empty;
  return (
    <PagedList
      refreshControl={refreshControl}
      {...list}
      emptyIcon="people"
      emptyMessage={typeof empty === 'string' ? empty : ''}
      renderItem={({ item }) => <User user={item} hideBio={hideBio} hideFollowsYou={hideFollowsYou} />}
      keyExtractor={userKeyExtractor}
    />
  );
};
