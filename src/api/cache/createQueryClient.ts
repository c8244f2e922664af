import { type InvalidateOptions, type InvalidateQueryFilters, QueryClient } from '@tanstack/react-query';
import { applyQueryDefaults, defaultOptions } from './queryDefaults';

class ServerDataClient extends QueryClient {
  /**
   * Invalidation doesn't restart an initial fetch, which may return data from before the change, so fetch
   * again once it finishes.
   */
  override async invalidateQueries(filters?: InvalidateQueryFilters, options?: InvalidateOptions) {
    const loading = this.getQueryCache()
      .findAll(filters)
      .filter(({ state }) => state.data === undefined && state.fetchStatus === 'fetching');
    await super.invalidateQueries(filters, options);
    if (!loading.length) return;
    await Promise.allSettled(loading.map(({ promise }) => promise));
    await super.invalidateQueries({
      predicate: query => loading.includes(query) && query.state.data !== undefined,
    });
  }
}

/** Creates the app's single query client. */
export const createQueryClient = (): QueryClient => {
  const queryClient = new ServerDataClient({ defaultOptions });
  applyQueryDefaults(queryClient);
  return queryClient;
};
