import { type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { type GlobalCacheUsage, useGlobalCacheUsage } from './globalCacheUsage';

export type CacheTools = { queryClient: QueryClient; usage: GlobalCacheUsage };

/**
 * An operation bound to the cache. Callers put these into effects and timers, so it must stay the same
 * function as long as the cache does, whatever the compiler decides to remember.
 */
export const useBound = <Bound>(bind: (tools: CacheTools) => Bound): Bound => {
  const queryClient = useQueryClient();
  const usage = useGlobalCacheUsage();
  return useMemo(() => bind({ queryClient, usage }), [bind, queryClient, usage]);
};
