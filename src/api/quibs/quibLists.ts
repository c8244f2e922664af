import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { UserRecord } from '@/api/records/UserRecord';

const limit = 15;

type OfQuib = { quibHash: string };

const quibsById = { idOf: (quib: QuibRecord) => quib.hash };

export const {
  buildKey: buildBookmarkedQuibsKey,
  buildFetcher: buildBookmarkedQuibsFetcher,
  use: useBookmarkedQuibs,
  useWithRefreshOnMount: useBookmarkedQuibsWithRefreshOnMount,
  useInvalidate: useInvalidateBookmarkedQuibs,
  usePrefetch: usePrefetchBookmarkedQuibs,
} = pagedFamily({
  key: () => ['bookmarkedQuibs'],
  fetch: async ({ apiClient, merge }, _: object, cursor) => {
    const { data } = await apiClient.getBookmarkedQuibs({ cursor, limit });
    merge.quibs(data.result.bookmarks);
    return data;
  },
  itemsOf: page => page.result.bookmarks,
  ...quibsById,
});

export const {
  buildKey: buildQuibLikesKey,
  buildFetcher: buildQuibLikesFetcher,
  use: useQuibLikes,
  useWithRefreshOnMount: useQuibLikesWithRefreshOnMount,
  useInvalidate: useInvalidateQuibLikes,
  usePrefetch: usePrefetchQuibLikes,
  useFetch: useFetchQuibLikes,
} = pagedFamily({
  key: ({ quibHash }: Partial<OfQuib>) => compactQueryKey(['quibLikes', quibHash]),
  fetch: async ({ apiClient, merge }: FamilyTools, { quibHash }: OfQuib, cursor) => {
    const { data } = await apiClient.getQuibLikes({ cursor, quibHash, limit });
    merge.users(data.result.likes.map(like => like.reactor));
    return data;
  },
  itemsOf: page => page.result.likes,
  idOf: (like: { reactor: UserRecord }) => like.reactor.zun,
});

export const {
  buildKey: buildQuibQuotesKey,
  buildFetcher: buildQuibQuotesFetcher,
  use: useQuibQuotes,
  useWithRefreshOnMount: useQuibQuotesWithRefreshOnMount,
  useInvalidate: useInvalidateQuibQuotes,
  usePrefetch: usePrefetchQuibQuotes,
} = pagedFamily({
  key: ({ quibHash }: Partial<OfQuib>) => compactQueryKey(['quibQuotes', quibHash]),
  fetch: async ({ apiClient, merge }: FamilyTools, { quibHash }: OfQuib, cursor) => {
    const { data } = await apiClient.getQuibQuotes({ quibHash, cursor, limit });
    merge.quibs(data.result.quotes);
    return data;
  },
  itemsOf: page => page.result.quotes,
  ...quibsById,
});

export const {
  buildKey: buildQuibRequibbersKey,
  buildFetcher: buildQuibRequibbersFetcher,
  use: useQuibRequibbers,
  useWithRefreshOnMount: useQuibRequibbersWithRefreshOnMount,
  useInvalidate: useInvalidateQuibRequibbers,
  usePrefetch: usePrefetchQuibRequibbers,
} = pagedFamily({
  key: ({ quibHash }: Partial<OfQuib>) => compactQueryKey(['quibRequibbers', quibHash]),
  fetch: async ({ apiClient, merge }: FamilyTools, { quibHash }: OfQuib, cursor) => {
    const { data } = await apiClient.getQuibRequibbers({ quibHash, cursor, limit });
    merge.users(data.result.users);
    return data;
  },
  itemsOf: page => page.result.users,
  idOf: (user: UserRecord) => user.zun,
});
