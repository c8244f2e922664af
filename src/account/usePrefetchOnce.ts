import { useEffect, useRef, useState } from 'react';
import { useProviderLoading } from '@/app/analytics/useProviderLoading';
import { useConnectionStatus } from './ConnectionStatus';

/**
 * Runs a prefetch at most once, as soon as there is one, and says when it is over. Offline it counts as over
 * at once: screens then show what the cache holds.
 */
export const usePrefetchOnce = (provider: string, prefetch: (() => Promise<unknown>) | undefined) => {
  const { checkConnection } = useConnectionStatus();
  const [hasCompletedPrefetches, setHasCompletedPrefetches] = useState(false);
  const hasStarted = useRef(false);

  useProviderLoading(provider, hasCompletedPrefetches);

  useEffect(() => {
    if (!prefetch || hasStarted.current) return;
    hasStarted.current = true;
    checkConnection()
      .then(status => (status === 'OFFLINE' ? undefined : prefetch()))
      .catch(() => undefined)
      .finally(() => setHasCompletedPrefetches(true));
  }, [prefetch, checkConnection]);

  return { hasCompletedPrefetches };
};
