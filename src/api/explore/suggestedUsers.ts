import { pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { listOfUsers } from '@/api/cache/recordLists';

type Suggestions = { randomized: boolean; limit?: number };

export const { use: useSuggestedUsers, usePurge: usePurgeSuggestedUsers } = pagedFamily({
  key: ({ randomized, limit }: Partial<Suggestions>) =>
    compactQueryKey(['suggestedUsers', randomized, limit]),
  ...listOfUsers(({ apiClient }, { randomized, limit = 20 }: Suggestions, cursor) =>
    apiClient.getSuggestedUsers({ cursor, limit, randomized }),
  ),
});
