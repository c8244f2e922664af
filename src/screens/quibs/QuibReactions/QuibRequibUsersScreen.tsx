import { useQuibRequibbersWithRefreshOnMount } from '@/api/quibs/quibLists';
import { buildReactionsScreen } from './buildReactionsScreen';
import { UserList } from './UserList';

const Requibbers = ({ quibHash }: { quibHash: string }) => {
  const requibbers = useQuibRequibbersWithRefreshOnMount({ quibHash });
  return (
    <UserList
      name="QuibRequibUsersScreen"
      items={requibbers.flatData ?? []}
      emptyMessage="No users have requibbed this quib yet."
      query={requibbers}
    />
  );
};

/** Who requibbed a quib. */
export const QuibRequibUsersScreen = buildReactionsScreen('QuibRequibUsers', Requibbers);
