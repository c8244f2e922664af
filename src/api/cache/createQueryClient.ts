import { type InvalidateOptions, type InvalidateQueryFilters, QueryClient } from '@tanstack/react-query';
import { applyQueryDefaults, defaultOptions } from './queryDefaults';

class ServerDataClient extends QueryClient {
  /**
   * A first fetch can't be started anew while it runs, and may bring what was true before the change that calls for
   * newer data: another one follows it.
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

/** The one server-data cache of the process. */
export const createQueryClient = (): QueryClient => {
  const queryClient = new ServerDataClient({ defaultOptions });
  applyQueryDefaults(queryClient);
  return queryClient;
};
