import type { Query, QueryClient } from '@tanstack/react-query';

const maxEntriesPerFamily = 200;

const hasChanged = ({ state }: Query) => Number(state.dataUpdateCount > 1);

const groupByFamily = (queries: readonly Query[]) => {
  const families = new Map<unknown, Query[]>();
  for (const query of queries) {
    const [family] = query.queryKey;
    const members = families.get(family);
    if (members) members.push(query);
    else families.set(family, [query]);
  }
  return [...families.values()];
};

/**
 * The entries that don't fit the next launch, which reads them all: each family keeps its newest. Edited entries
 * are dropped last, because lists still hold the version from before the edit.
 */
export const findOldest = (queryClient: QueryClient) =>
  groupByFamily(queryClient.getQueryCache().getAll())
    .filter(queries => queries.length > maxEntriesPerFamily)
    .flatMap(queries =>
      queries
        .sort((a, b) => hasChanged(b) - hasChanged(a) || b.state.dataUpdatedAt - a.state.dataUpdatedAt)
        .slice(maxEntriesPerFamily),
    );

/** Many sessions end before garbage collection runs, so what was restored would add up. */
export const dropOldest = (queryClient: QueryClient) => {
  for (const query of findOldest(queryClient)) queryClient.getQueryCache().remove(query);
};
