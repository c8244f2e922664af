/*
 * Three follow lists share one list component. Each tab runs its own query and hands `FollowList`
 * the result, the matching query key and an empty message; `FollowList` adds pull-to-refresh and
 * draws the users. `Followers` and `Following` also change their wording and add a header when the
 * profile is the viewer's own.
 */
import type { QueryKey } from '@tanstack/react-query';
import type { ReactElement } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import {
  buildFollowersKey,
  buildFollowersYouKnowKey,
  buildFollowingKey,
  useFollowersWithRefreshOnMount,
  useFollowersYouKnowWithRefreshOnMount,
  useFollowingWithRefreshOnMount,
} from '@/api/users/followLists';
import { usePullToRefreshInfiniteFirstPageOnly } from '@/components/lists/usePullToRefreshInfiniteFirstPageOnly';
import { Empty } from '@/components/states/Empty';
import { UserList, type UserListProps } from '@/components/users/UserList';
import { LeastInteractedWithFollowingSummary } from './LeastInteractedWithFollowingSummary';
import { SyncContacts } from './SyncContacts';

type FollowListProps = {
  /**
   * The intersection lets one query object serve twice: `UserList` takes it whole, while
   * `FollowList` reads the flattened users and `refetch` from it.
   */
  query: { flatData?: readonly UserRecord[]; refetch: () => Promise<unknown> } & UserListProps['query'];
  queryKey: QueryKey;
  emptyMessage: string;
  header?: ReactElement;
};

const FollowList = ({ query, queryKey, emptyMessage, header }: FollowListProps) => {
  // The key and `refetch` must belong to the same query, because the hook gets both for a single
  // refresh.
  const { refreshControl } = usePullToRefreshInfiniteFirstPageOnly(queryKey, query.refetch);
  return (
    <UserList
      name="FollowResults"
      items={query.flatData ?? []}
      query={query}
      refreshControl={refreshControl}
      ListHeaderComponent={header}
      empty={<Empty icon="people" message={emptyMessage} justify="start" />}
      hideFollowsYou
    />
  );
};

type TabProps = { zun: number; isViewer: boolean };

export const FollowersYouKnow = ({ zun }: TabProps) => {
  // One object feeds both the hook and the key builder, so the limit can't differ between the
  // request and its key.
  const parameters = { zun, limit: 20 };
  const query = useFollowersYouKnowWithRefreshOnMount(parameters);
  return (
    <FollowList
      query={query}
      queryKey={buildFollowersYouKnowKey(parameters)}
      emptyMessage="No followers you know."
    />
  );
};

export const Followers = ({ zun, isViewer }: TabProps) => {
  const query = useFollowersWithRefreshOnMount({ zun });
  return (
    <FollowList
      query={query}
      queryKey={buildFollowersKey({ zun })}
      emptyMessage={
        isViewer ? "You don't have any followers yet." : "This user doesn't have any followers yet."
      }
      header={isViewer ? <SyncContacts screen="followers" /> : undefined}
    />
  );
};

export const Following = ({ zun, isViewer }: TabProps) => {
  const query = useFollowingWithRefreshOnMount({ zun });
  // Only the first page is asked for the summary. With no pages, or no summary on that page, the
  // header holds just `SyncContacts`.
  const summary = query.data.pages[0]?.result.leastInteractedWith;
  const header = (
    <>
      <SyncContacts screen="following" />
      {summary && <LeastInteractedWithFollowingSummary summary={summary} />}
    </>
  );
  return (
    <FollowList
      query={query}
      queryKey={buildFollowingKey({ zun })}
      emptyMessage={isViewer ? "You aren't following anyone yet." : "This user isn't following anyone yet."}
      header={isViewer ? header : undefined}
    />
  );
};
