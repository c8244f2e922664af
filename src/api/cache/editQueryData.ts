import { hashKey, type Query, type QueryClient, type QueryKey } from '@tanstack/react-query';

/** Runs once the entry's running fetch has ended, unless the entry is removed first. */
export const afterFetch = (queryClient: QueryClient, query: Query, run: () => void) => {
  const unsubscribe = queryClient.getQueryCache().subscribe(event => {
    if (event.query !== query || (event.type !== 'removed' && query.state.fetchStatus !== 'idle')) return;
    unsubscribe();
    if (event.type !== 'removed') run();
  });
};

const editEntry = <Data extends object>(
  queryClient: QueryClient,
  query: Query,
  edit: (data: Data) => Data,
) => {
  const apply = () => {
    const { dataUpdatedAt: updatedAt, isInvalidated } = query.state;
    const data = query.state.data as Data | undefined;
    const edited = data && edit(data);
    if (edited === data) return;
    queryClient.setQueryData<Data>(query.queryKey, () => edited, { updatedAt });
    if (isInvalidated) query.invalidate();
  };
  apply();
  const { promise } = query;
  if (query.state.fetchStatus === 'fetching')
    afterFetch(queryClient, query, () => {
      if (query.promise === promise) apply();
    });
};

/**
 * Edits an entry's data, if it has any, without changing its age or a pending invalidation. The edit is repeated after
 * a running fetch, whose response may predate it, so applying it twice must equal applying it once. A refetch that
 * replaces the running one is not edited: after a failed write, it brings back what was there.
 */
export const editQueryData = <Data extends object>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data) => Data,
) => {
  // `queryCache.find` would scan every entry.
  const query = queryClient.getQueryCache().get(hashKey(queryKey));
  if (query) editEntry(queryClient, query, edit);
};

/** Like `editQueryData`, for every entry whose key begins with this one. */
export const editEveryQueryData = <Data extends object>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data) => Data,
) => {
  for (const query of queryClient.getQueryCache().findAll({ queryKey })) editEntry(queryClient, query, edit);
};
