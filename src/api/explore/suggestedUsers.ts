import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { UserRecord } from '@/api/records/UserRecord';

type Suggestions = { randomized: boolean; limit?: number };

export const { use: useSuggestedUsers, usePurge: usePurgeSuggestedUsers } = pagedFamily({
  key: ({ randomized, limit }: Partial<Suggestions>) =>
    compactQueryKey(['suggestedUsers', randomized, limit]),
  fetch: async ({ apiClient, merge }: FamilyTools, { randomized, limit = 20 }: Suggestions, cursor) => {
    const { data } = await apiClient.getSuggestedUsers({ cursor, limit, randomized });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: (user: UserRecord) => user.zun,
});
