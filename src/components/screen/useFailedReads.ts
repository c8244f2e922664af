import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';

/**
 * A read that failed before it had data keeps its failure, and the next drawing would throw it again without
 * asking the server. Entries that another view still reads are left to that view.
 */
const resetFailedReads = (queryClient: QueryClient) => {
  for (const query of queryClient.getQueryCache().getAll()) {
    const { status, data } = query.state;
    if (status === 'error' && data === undefined && !query.getObserversCount()) query.reset();
  }
};

/** For a view that shows a failure: what failed is read anew when asked, and when the view is left and opened again. */
export const useFailedReads = () => {
  const queryClient = useQueryClient();
  useEffect(() => () => resetFailedReads(queryClient), [queryClient]);
  return { reset: () => resetFailedReads(queryClient) };
};
