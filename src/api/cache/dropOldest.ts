import type { Query, QueryClient } from '@tanstack/react-query';

const mostOfFamily = 200;

const hasChanged = ({ state }: Query) => Number(state.dataUpdateCount > 1);

/**
 * Keeps the newest entries of each family. The cache itself drops what nobody reads after a while, but many sessions
 * are shorter than that, and every start would take a little longer than the one before. What has changed since it was
 * first loaded goes last: of a quib that somebody liked since, the lists still hold the earlier version.
 */
export const dropOldest = (queryClient: QueryClient) => {
  const queryCache = queryClient.getQueryCache();
  const counts = new Map<unknown, number>();
  const queries = queryCache
    .getAll()
    .sort((a, b) => hasChanged(b) - hasChanged(a) || b.state.dataUpdatedAt - a.state.dataUpdatedAt);
  for (const query of queries) {
    const [family] = query.queryKey;
    const count = (counts.get(family) ?? 0) + 1;
    counts.set(family, count);
    if (count > mostOfFamily) queryCache.remove(query);
  }
};
