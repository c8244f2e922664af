import { useEffect } from 'react';
import { monitoring } from '@/platform/monitoring';

/** Measures how long a provider blocks its children from rendering. */
export const useProviderLoading = (name: string, isReady: boolean) => {
  useEffect(() => {
    monitoring.startAction('load_provider', { name });
  }, [name]);
  useEffect(() => {
    if (isReady) monitoring.stopAction('load_provider', { name });
  }, [name, isReady]);
};
