import type { QueryClient } from '@tanstack/react-query';

/**
 * A read that failed before it had data keeps its failure, and the next drawing would throw it again without
 * asking the server. Entries that another view still reads are left to that view.
 */
export const resetFailedReads = (queryClient: QueryClient) => {
  for (const query of queryClient.getQueryCache().getAll()) {
    const { status, data } = query.state;
    if (status === 'error' && data === undefined && !query.getObserversCount()) query.reset();
  }
};
