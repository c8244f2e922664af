import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

/** Runs each time the screen comes to the front, and for each new occasion while it is there. */
export const useOnFocus = (callback: () => void, occasion?: string | number) => {
  const isFocused = useIsFocused();
  const run = useEffectEvent(callback);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the occasion is the caller's
  useEffect(() => {
    if (isFocused) run();
  }, [isFocused, occasion]);
};
