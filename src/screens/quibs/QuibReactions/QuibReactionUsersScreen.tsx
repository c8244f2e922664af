import { useQuibLikesWithRefreshOnMount } from '@/api/quibs/quibLists';
import { buildReactionsScreen } from './buildReactionsScreen';
import { UserList } from './UserList';

const Likers = ({ quibHash }: { quibHash: string }) => {
  const likes = useQuibLikesWithRefreshOnMount({ quibHash });
  return (
    <UserList
      name="QuibReactionUsersScreen"
      items={likes.flatData?.map(({ reactor }) => reactor) ?? []}
      emptyMessage="No users have liked this quib yet."
      query={likes}
    />
  );
};

/** Who liked a quib. */
export const QuibReactionUsersScreen = buildReactionsScreen('QuibReactionUsers', Likers);
