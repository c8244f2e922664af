import { useQuibLikesWithRefreshOnMount } from '@/api/quibLists';
import { buildReactionsScreen } from './buildReactionsScreen';
import { UserList } from './UserList';

const Likers = ({ quibHash }: { quibHash: string }) => {
  const { data, refetch, fetchNextPage } = useQuibLikesWithRefreshOnMount({ quibHash });
  return (
    <UserList
      name="QuibReactionUsersScreen"
      users={data.pages.flatMap(page => page.result.likes.map(({ reactor }) => reactor))}
      emptyMessage="No users have liked this quib yet."
      refetch={refetch}
      fetchNextPage={fetchNextPage}
    />
  );
};

/** Who liked a quib. */
export const QuibReactionUsersScreen = buildReactionsScreen('QuibReactionUsers', Likers);
