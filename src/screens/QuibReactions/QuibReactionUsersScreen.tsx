/*
 * Fetches the likes of one quib page by page and takes the user out of each, since a like is a
 * record with its reactor inside.
 */
import { useQuibLikesWithRefreshOnMount } from '@/api/quibLists';
import { buildReactionsScreen } from './buildReactionsScreen';
import { UserList } from './UserList';

const Likers = ({ quibHash }: { quibHash: string }) => {
  // Until there is data, the default gives an empty array to map over.
  const { flatData = [], refetch, fetchNextPage } = useQuibLikesWithRefreshOnMount({ quibHash });
  return (
    <UserList
      name="QuibReactionUsersScreen"
      items={flatData.map(({ reactor }) => reactor)}
      emptyMessage="No users have liked this quib yet."
      refetch={refetch}
      fetchNextPage={fetchNextPage}
    />
  );
};

/** Who liked a quib. */
export const QuibReactionUsersScreen = buildReactionsScreen('QuibReactionUsers', Likers);
