import { hashKey, type Query, type QueryClient, type QueryKey } from '@tanstack/react-query';

/** The cache's own search compares with every entry it holds. */
const findQuery = (queryClient: QueryClient, queryKey: QueryKey): Query | undefined =>
  queryClient.getQueryCache().get(hashKey(queryKey));

/**
 * Changes what an entry holds without making it look freshly fetched: it keeps the time of its last fetch
 * and a pending invalidation. Returning the same data changes nothing and notifies nobody.
 */
export const editQueryData = <Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data | undefined, query: Query | undefined) => Data | undefined,
) => {
  const query = findQuery(queryClient, queryKey);
  const held = query?.state.data as Data | undefined;
  const edited = edit(held, query);
  if (edited === undefined || edited === held) return;

  const wasInvalidated = query?.state.isInvalidated;
  queryClient.setQueryData<Data>(
    queryKey,
    () => edited,
    held === undefined ? undefined : { updatedAt: query?.state.dataUpdatedAt },
  );
  if (wasInvalidated) query?.invalidate();
};

/** The same for every entry whose key begins with the given one. */
export const editEveryQueryData = <Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data) => Data,
) => {
  for (const query of queryClient.getQueryCache().findAll({ queryKey })) {
    editQueryData<Data>(queryClient, query.queryKey, data => (data === undefined ? undefined : edit(data)));
  }
};
