import type { QueryClient, QueryKey } from '@tanstack/react-query';

/**
 * Changes what an entry holds without making it look freshly fetched: it keeps the time of its last fetch
 * and a pending invalidation. Returning the same data changes nothing and notifies nobody.
 */
export const editQueryData = <Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data | undefined) => Data | undefined,
) => {
  const query = queryClient.getQueryCache().find<Data>({ queryKey, exact: true });
  const held = query?.state.data;
  const edited = edit(held);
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
