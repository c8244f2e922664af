import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { useSplash } from '@/state/Splash';

const checkInterval = 500;
const maxChecks = 20;

/**
 * Calls back once the condition holds and the first screen has loaded its data, so that no wallet kit competes
 * with the start. Calls again when the condition returns or `retryKey` changes.
 */
export const useWhenAppIsQuiet = (isOn: boolean, callback: () => void, retryKey?: unknown) => {
  const queryClient = useQueryClient();
  const { isAppInitialized } = useSplash();
  const run = useEffectEvent(callback);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new retry key starts the wait again
  useEffect(() => {
    if (!isOn || !isAppInitialized) return;
    let checks = 0;
    const timer = setInterval(() => {
      checks += 1;
      if (queryClient.isFetching() && checks < maxChecks) return;
      clearInterval(timer);
      run();
    }, checkInterval);
    return () => clearInterval(timer);
  }, [isOn, isAppInitialized, queryClient, retryKey]);
};
