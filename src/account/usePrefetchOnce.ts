import { type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { useProviderLoading } from '@/app/analytics/useProviderLoading';
import { useConnectionStatus } from './ConnectionStatus';

type PrefetchOnce = {
  provider: string;
  /** Starts as soon as there is one. */
  prefetch: (() => Promise<unknown>) | undefined;
  /** What the first screens can't do without. */
  queryKeys: readonly QueryKey[];
};

/**
 * Runs a prefetch at most once, and says when there is no more reason to hold back screens for it. Where the cache holds
 * what they need there is none: they show what they showed last time, and then whatever is newer.
 */
export const usePrefetchOnce = ({ provider, prefetch, queryKeys }: PrefetchOnce) => {
  const queryClient = useQueryClient();
  const { isDeviceConnected, checkConnection } = useConnectionStatus();
  const [hasCompletedPrefetches, setHasCompletedPrefetches] = useState(() =>
    queryKeys.every(queryKey => queryClient.getQueryData(queryKey)),
  );
  const hasStarted = useRef(false);

  useProviderLoading(provider, hasCompletedPrefetches);

  useEffect(() => {
    if (!prefetch || hasStarted.current) return;
    hasStarted.current = true;
    const load = async () => {
      if (isDeviceConnected && (await checkConnection()) !== 'OFFLINE') await prefetch();
      // Its turn comes when the phone is connected.
      else hasStarted.current = false;
    };
    load()
      .catch(() => undefined)
      .then(() => setHasCompletedPrefetches(true));
  }, [prefetch, isDeviceConnected, checkConnection]);

  return { hasCompletedPrefetches };
};
