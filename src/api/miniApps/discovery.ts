import { type FamilyTools, pagedFamily, recordFamily } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';

type DiscoverList = { list: string; categoryFilter?: string };

const oneDay = 86_400_000;

const discoverAppsDefaultQueryOptions = { staleTime: oneDay, gcTime: oneDay };

export const { usePrefetch: usePrefetchDiscoverApps } = pagedFamily({
  key: ({ list, categoryFilter }: Partial<DiscoverList>) =>
    compactQueryKey(['discoverApps', list, categoryFilter]),
  fetch: async ({ apiClient }: FamilyTools, list: DiscoverList, cursor) =>
    requireResult('discoverApps', await apiClient.discoverApps({ ...list, cursor, limit: 15 }), 'apps'),
  itemsOf: page => page.result.apps,
  idOf: ({ slug }) => slug,
  options: discoverAppsDefaultQueryOptions,
});

/** @public */
export const discoverFramesFamily = pagedFamily({
  key: ({ list, categoryFilter }: Partial<DiscoverList>) =>
    compactQueryKey(['discoverFrames', list, categoryFilter]),
  fetch: async ({ apiClient }: FamilyTools, list: DiscoverList, cursor) =>
    requireResult('discoverFrames', await apiClient.discoverFrames({ ...list, cursor, limit: 9 }), 'frames'),
  itemsOf: page => page.result.frames,
  idOf: ({ slug }) => slug,
});

/** @public */
export const discoveryApp = recordFamily({
  key: ({ slug }: { slug?: string }) => ['discoveryApps', slug],
  fetch: endpoint('getDiscoveryApp'),
});

/** @public */
export const discoveryFrame = recordFamily({
  key: ({ slug }: { slug?: string }) => ['discoveryFrames', slug],
  fetch: endpoint('getDiscoveryFrame'),
});

/** @public */
export const globalFrameAnalytics = recordFamily({
  key: ({ start, end }: { start?: string; end?: string }) =>
    compactQueryKey(['globalFrameAnalytics', start, end]),
  fetch: endpoint('getGlobalFrameAnalytics'),
});
