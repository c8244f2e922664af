import { type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { useConnectionStatus } from './ConnectionStatus';

const retryPeriod = 15_000;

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
  const [isUnreached, setIsUnreached] = useState(false);
  const hasStarted = useRef(false);

  useProviderLoading(provider, hasCompletedPrefetches);

  useEffect(() => {
    const load = async () => {
      if (!prefetch || hasStarted.current) return;
      hasStarted.current = true;
      const isReachable = isDeviceConnected && (await checkConnection()) !== 'OFFLINE';
      hasStarted.current = isReachable;
      setIsUnreached(!isReachable);
      if (isReachable) await prefetch().catch(() => undefined);
      setHasCompletedPrefetches(true);
    };
    void load();
    if (!isUnreached) return;
    // A phone tells when it is connected, but nobody when the backend can be reached again.
    const timer = setInterval(load, retryPeriod);
    return () => clearInterval(timer);
  }, [prefetch, isDeviceConnected, checkConnection, isUnreached]);

  return { hasCompletedPrefetches };
};
