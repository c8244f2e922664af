import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';

/** Calls `refresh` each time the screen regains focus, but not on its first focus. */
export const useRefreshOnFocus = (refresh: () => unknown) => {
  const isFocused = useIsFocused();
  const wasFocusedBefore = useRef(false);
  const run = useEffectEvent(refresh);
  useEffect(() => {
    if (!isFocused) return;
    if (wasFocusedBefore.current) run();
    wasFocusedBefore.current = true;
  }, [isFocused]);
};
