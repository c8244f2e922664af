import type { QueryClient } from '@tanstack/react-query';

const mostOfFamily = 200;

/**
 * Keeps the newest entries of each family. The cache itself drops what nobody reads after a while, but many sessions
 * are shorter than that, and every start would take a little longer than the one before.
 */
export const dropOldest = (queryClient: QueryClient) => {
  const queryCache = queryClient.getQueryCache();
  const counts = new Map<unknown, number>();
  const newestFirst = queryCache.getAll().sort((a, b) => b.state.dataUpdatedAt - a.state.dataUpdatedAt);
  for (const query of newestFirst) {
    const [family] = query.queryKey;
    const count = (counts.get(family) ?? 0) + 1;
    counts.set(family, count);
    if (count > mostOfFamily) queryCache.remove(query);
  }
};
