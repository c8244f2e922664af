/*
 * Lists the users who requibbed one quib. The query's flat data is passed on as it is, without
 * picking a field out of each entry, and an empty array stands in while it is missing.
 */
import { useQuibRequibbersWithRefreshOnMount } from '@/api/quibs/quibLists';
import { UserList } from '@/components/users/UserList';
import { buildReactionsScreen } from './buildReactionsScreen';

const Requibbers = ({ quibHash }: { quibHash: string }) => {
  const requibbers = useQuibRequibbersWithRefreshOnMount({ quibHash });
  return (
    <UserList
      name="QuibRequibUsersScreen"
      items={requibbers.flatData ?? []}
      hideBio
      empty="No users have requibbed this quib yet."
      query={requibbers}
    />
  );
};

/** Who requibbed a quib. */
export const QuibRequibUsersScreen = buildReactionsScreen('QuibRequibUsers', Requibbers);
