import { type FamilyTools, pagedFamily } from '@/api/cache/family';
import type { StandardizedPage } from '@/api/cache/pages';
import { compactQueryKey } from '@/api/cache/queryKey';
import type { Result } from '@/api/operations/operation';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { uniqueBy } from '@/utilities/uniqueBy';

export const frameKeyExtractor = ({ domain }: FrameDetails) => domain;

const pageSize = 20;

const toPage = (
  { merge }: FamilyTools,
  { data: { result, next } }: { data: Result<{ frames: FrameDetails[] }> },
): StandardizedPage<FrameDetails> => {
  merge.frames(result.frames);
  return { items: result.frames, next };
};

const listOfFrames = {
  itemsOf: (page: StandardizedPage<FrameDetails>) => page.items,
  idOf: frameKeyExtractor,
  options: { staleTime: 0 },
};

/** A list that changes between two pages can repeat a mini app. */
const useUniqueFrames = <List extends { flatData?: FrameDetails[] }>(list: List) => {
  'use memo';
  const flatData = uniqueBy(list.flatData ?? [], frameKeyExtractor);
  return { ...list, flatData };
};

const favorites = pagedFamily({
  key: () => ['favoriteFrames'],
  fetch: async (tools: FamilyTools, _: object, cursor) =>
    toPage(tools, await tools.apiClient.getFavoriteFrames({ cursor, limit: pageSize })),
  ...listOfFrames,
});

export const { buildKey: buildFavoriteFramesKey } = favorites;
const { use: useFavoritesQuery } = favorites;
export const useFavoriteFrames = () => useUniqueFrames(useFavoritesQuery());

const featured = pagedFamily({
  key: () => ['featuredFrames'],
  fetch: async (tools: FamilyTools, _: object, cursor) =>
    toPage(tools, await tools.apiClient.getFeaturedFrames({ cursor, limit: pageSize })),
  ...listOfFrames,
});

export const { buildKey: buildFeaturedFramesKey } = featured;
const { use: useFeaturedQuery } = featured;
export const useFeaturedFrames = () => useUniqueFrames(useFeaturedQuery());

type RecentlyLaunched = { filterToNotAdded: boolean; limit?: number };

const recentlyLaunched = pagedFamily({
  key: ({ filterToNotAdded }: Partial<RecentlyLaunched>) =>
    compactQueryKey(['recentlyLaunchedFrames', filterToNotAdded]),
  fetch: async (tools: FamilyTools, { filterToNotAdded, limit = pageSize }: RecentlyLaunched, cursor) =>
    toPage(tools, await tools.apiClient.getRecentlyLaunchedFrames({ cursor, filterToNotAdded, limit })),
  ...listOfFrames,
});

const { use: useRecentlyLaunchedQuery } = recentlyLaunched;
export const useRecentlyLaunchedFrames = (parameters: RecentlyLaunched) =>
  useUniqueFrames(useRecentlyLaunchedQuery(parameters));
