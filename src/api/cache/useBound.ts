import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { type GlobalCacheUsage, useGlobalCacheUsage } from './globalCacheUsage';

export type CacheTools = { queryClient: QueryClient; usage: GlobalCacheUsage };

/**
 * Binds an operation to the query client. Callers use it in effects and timers, so it must be stable whatever
 * the compiler memoizes.
 */
export const useBound = <Bound>(bind: (tools: CacheTools) => Bound): Bound => {
  const queryClient = useQueryClient();
  const usage = useGlobalCacheUsage();
  return useMemo(() => bind({ queryClient, usage }), [bind, queryClient, usage]);
};

/** Turns a function of the query client into a hook that returns it bound. */
export const cacheHook = <Inputs extends unknown[], Output>(
  operation: (queryClient: QueryClient, ...inputs: Inputs) => Output,
) => {
  const bind =
    ({ queryClient }: CacheTools) =>
    (...inputs: Inputs) =>
      operation(queryClient, ...inputs);
  return () => useBound(bind);
};
