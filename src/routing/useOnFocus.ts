import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

/** Runs each time the screen gains focus, and when the second argument changes while it is focused. */
export const useOnFocus = (callback: () => void, resetKey?: string | number) => {
  const isFocused = useIsFocused();
  const run = useEffectEvent(callback);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller supplies this dependency
  useEffect(() => {
    if (isFocused) run();
  }, [isFocused, resetKey]);
};
