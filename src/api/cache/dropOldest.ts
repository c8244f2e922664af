import type { Query, QueryClient } from '@tanstack/react-query';

const maxEntriesPerFamily = 200;

const hasChanged = ({ state }: Query) => Number(state.dataUpdateCount > 1);

/**
 * Keeps only the newest entries of each family. Many sessions end before garbage collection runs, so the
 * persisted cache would grow and slow down every launch. Edited entries are dropped last, because lists still
 * hold the version from before the edit.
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
    if (count > maxEntriesPerFamily) queryCache.remove(query);
  }
};
