/*
 * Fetches the users who requibbed one quib, page by page. The entries are users already, so they
 * need no unwrapping as likes do.
 */
import { useQuibRequibbersWithRefreshOnMount } from '@/api/quibLists';
import { buildReactionsScreen } from './buildReactionsScreen';
import { UserList } from './UserList';

const Requibbers = ({ quibHash }: { quibHash: string }) => {
  // The default stands in until there is data.
  const { flatData = [], refetch, fetchNextPage } = useQuibRequibbersWithRefreshOnMount({ quibHash });
  return (
    <UserList
      name="QuibRequibUsersScreen"
      items={flatData}
      emptyMessage="No users have requibbed this quib yet."
      refetch={refetch}
      fetchNextPage={fetchNextPage}
    />
  );
};

/** Who requibbed a quib. */
export const QuibRequibUsersScreen = buildReactionsScreen('QuibRequibUsers', Requibbers);
