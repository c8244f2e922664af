import { hashKey, type Query, type QueryClient, type QueryKey } from '@tanstack/react-query';

/** Looks up by hash; `queryCache.find` scans every entry. */
const findQuery = (queryClient: QueryClient, queryKey: QueryKey): Query | undefined =>
  queryClient.getQueryCache().get(hashKey(queryKey));

/**
 * Updates an entry's data while preserving its fetch time and pending invalidation. Returning the same data
 * is a no-op.
 */
export const editQueryData = <Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data | undefined, query: Query | undefined) => Data | undefined,
) => {
  const query = findQuery(queryClient, queryKey);
  const current = query?.state.data as Data | undefined;
  const edited = edit(current, query);
  if (edited === undefined || edited === current) return;

  const wasInvalidated = query?.state.isInvalidated;
  queryClient.setQueryData<Data>(
    queryKey,
    () => edited,
    current === undefined ? undefined : { updatedAt: query?.state.dataUpdatedAt },
  );
  if (wasInvalidated) query?.invalidate();
};

/** Runs once the entry's running fetch has ended, unless the entry is removed first. */
export const afterFetch = (queryClient: QueryClient, query: Query, run: () => void) => {
  const unsubscribe = queryClient.getQueryCache().subscribe(event => {
    if (event.query !== query || (event.type !== 'removed' && query.state.fetchStatus !== 'idle')) return;
    unsubscribe();
    if (event.type !== 'removed') run();
  });
};

/**
 * Edits a cached entry, and again after a running fetch, whose response may predate the edit. Applying the edit
 * twice must equal applying it once.
 */
export const editAcrossFetch = <Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data) => Data,
) => {
  const apply = () => editQueryData<Data>(queryClient, queryKey, data => data && edit(data));
  apply();
  const query = findQuery(queryClient, queryKey);
  if (query?.state.fetchStatus === 'fetching') afterFetch(queryClient, query, apply);
};

/** Like `editQueryData`, for every entry matching the key prefix. */
export const editEveryQueryData = <Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data) => Data,
) => {
  for (const query of queryClient.getQueryCache().findAll({ queryKey })) {
    editQueryData<Data>(queryClient, query.queryKey, data => (data === undefined ? undefined : edit(data)));
  }
};
