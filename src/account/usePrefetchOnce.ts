import { type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { useProviderLoading } from '@/app/analytics/useProviderLoading';
import { sleep } from '@/utilities/scheduling';
import { useConnectionStatus } from './ConnectionStatus';

/** On a slow network, or with a backend that doesn't answer, the screens of last time are better than none. */
const longestHoldWhenCached = 1000;

type PrefetchOnce = {
  provider: string;
  /** Starts as soon as there is one. */
  prefetch: (() => Promise<unknown>) | undefined;
  /** What the first screens can't do without. */
  queryKeys: readonly QueryKey[];
};

/** Runs a prefetch at most once, and says when there is no more reason to hold back screens for it. */
export const usePrefetchOnce = ({ provider, prefetch, queryKeys }: PrefetchOnce) => {
  const queryClient = useQueryClient();
  const { checkConnection } = useConnectionStatus();
  const [hasCompletedPrefetches, setHasCompletedPrefetches] = useState(false);
  const hasStarted = useRef(false);

  useProviderLoading(provider, hasCompletedPrefetches);

  useEffect(() => {
    if (!prefetch || hasStarted.current) return;
    hasStarted.current = true;
    const load = async () => {
      if ((await checkConnection()) !== 'OFFLINE') await prefetch();
    };
    const waits = [load().catch(() => undefined)];
    if (queryKeys.every(queryKey => queryClient.getQueryData(queryKey)))
      waits.push(sleep(longestHoldWhenCached));
    Promise.race(waits).then(() => setHasCompletedPrefetches(true));
  }, [prefetch, queryKeys, queryClient, checkConnection]);

  return { hasCompletedPrefetches };
};
