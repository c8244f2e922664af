import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';

type Poll<Result> = {
  check: () => Promise<Result>;
  /** Not called for a check that finishes after the screen has lost focus. */
  onResult: (response: Result) => void;
  onFailure: (error: unknown) => void;
  /** The delay before the first check, in milliseconds. */
  firstWait?: number;
  /** The delay between the end of one check and the next, in milliseconds. */
  wait: number;
};

export const usePollWhileFocused = <Result>({ firstWait = 0, wait, ...poll }: Poll<Result>) => {
  const isFocused = useIsFocused();

  const runCheck = useEffectEvent(async (isCurrent: () => boolean) => {
    try {
      const response = await poll.check();
      if (isCurrent()) poll.onResult(response);
    } catch (error) {
      poll.onFailure(error);
    }
  });

  useEffect(() => {
    if (!isFocused) return;
    let isCurrent = true;
    let timer: ReturnType<typeof setTimeout>;
    const schedule = (delay: number) => {
      timer = setTimeout(async () => {
        await runCheck(() => isCurrent);
        if (isCurrent) schedule(wait);
      }, delay);
    };
    schedule(firstWait);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [isFocused, firstWait, wait]);
};
