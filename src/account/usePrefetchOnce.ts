import { type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { useProviderLoading } from '@/analytics/useProviderLoading';
import { useConnectionStatus } from './ConnectionStatus';

const retryPeriod = 15_000;

type PrefetchOnce = {
  provider: string;
  /** Runs as soon as it is defined. */
  prefetch: (() => Promise<unknown>) | undefined;
  /** The queries that the first screens require. */
  queryKeys: readonly QueryKey[];
};

/**
 * Runs a prefetch at most once and reports when screens can render. If their data is already cached they
 * render immediately and update when the prefetch completes.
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
    // The OS reports connectivity changes, but not when the backend is reachable again, so poll.
    const timer = setInterval(load, retryPeriod);
    return () => clearInterval(timer);
  }, [prefetch, isDeviceConnected, checkConnection, isUnreached]);

  return { hasCompletedPrefetches };
};
