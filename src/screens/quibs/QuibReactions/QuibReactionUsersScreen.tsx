/*
 * Lists the users behind one quib's likes. Each like is reduced to its reactor, and a missing
 * flatData becomes an empty array, so the list component is handed an array either way.
 */
import { useQuibLikesWithRefreshOnMount } from '@/api/quibs/quibLists';
import { UserList } from '@/components/users/UserList';
import { buildReactionsScreen } from './buildReactionsScreen';

const Likers = ({ quibHash }: { quibHash: string }) => {
  const likes = useQuibLikesWithRefreshOnMount({ quibHash });
  return (
    <UserList
      name="QuibReactionUsersScreen"
      items={likes.flatData?.map(({ reactor }) => reactor) ?? []}
      hideBio
      empty="No users have liked this quib yet."
      query={likes}
    />
  );
};

/** Who liked a quib. */
export const QuibReactionUsersScreen = buildReactionsScreen('QuibReactionUsers', Likers);
