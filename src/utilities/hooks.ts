import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';

/** Calls the callback, if any, every period; changing either restarts the interval. */
export const useInterval = (callback: (() => void) | undefined, period: number) => {
  useEffect(() => {
    if (!callback) return;
    const timer = setInterval(callback, period);
    return () => clearInterval(timer);
  }, [callback, period]);
};

export const useOnMount = (callback: () => void) => {
  const run = useEffectEvent(callback);
  useEffect(() => {
    run();
  }, []);
};

/** Runs each time the app comes back to the foreground. */
export const useOnForeground = (callback: () => void) => {
  const run = useEffectEvent(callback);
  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active') run();
    });
    return () => subscription.remove();
  }, []);
};

/** False until the value has been true once, true from then on. */
export const useWasEverTrue = (value: boolean) => {
  const [wasTrue, setWasTrue] = useState(value);
  if (value && !wasTrue) setWasTrue(true);
  return wasTrue;
};

/** True for a while after each trigger, e.g. while a button says "Copied". */
export const useTimedFlag = (duration: number) => {
  const [startedAt, setStartedAt] = useState<number>();
  useEffect(() => {
    if (startedAt === undefined) return;
    const timer = setTimeout(() => setStartedAt(undefined), duration);
    return () => clearTimeout(timer);
  }, [startedAt, duration]);
  return [startedAt !== undefined, () => setStartedAt(Date.now())] as const;
};

/** True once the condition has held for the whole duration, until it no longer does. */
export const useHasLasted = (isOn: boolean, duration: number) => {
  const [hasLasted, setHasLasted] = useState(false);
  if (hasLasted && !isOn) setHasLasted(false);
  useEffect(() => {
    if (!isOn) return;
    const timer = setTimeout(() => setHasLasted(true), duration);
    return () => clearTimeout(timer);
  }, [isOn, duration]);
  return hasLasted;
};

/** The value once it has been unchanged for the duration; the initial value is returned immediately. */
export const useDebouncedValue = <Value>({
  value,
  debounceDuration = 300,
}: {
  value: Value;
  debounceDuration?: number;
}): Value => {
  const [settled, setSettled] = useState(value);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(() => value), debounceDuration);
    return () => clearTimeout(timer);
  }, [value, debounceDuration]);
  return settled;
};

/** A ref to the latest value, for callbacks that outlive a render, such as timers and listeners. */
export const useLatest = <Value>(value: Value) => {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
};

/** One function for the component's whole life that calls the latest `handler`, so passing it re-renders nothing. */
export const useStableHandler = <Args extends unknown[], Result>(handler: (...args: Args) => Result) => {
  const latest = useLatest(handler);
  const [stable] = useState(
    () =>
      (...args: Args) =>
        latest.current(...args),
  );
  return stable;
};

/**
 * False until the promise resolves. Calls the function on mount, and again whenever the second argument
 * changes.
 */
export const useAsyncFlag = (ask: () => Promise<boolean>, resetKey?: string) => {
  const [result, setResult] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new function identity must not trigger another call
  useEffect(() => {
    let isCurrent = true;
    void ask().then(given => {
      if (isCurrent) setResult(given);
    });
    return () => {
      isCurrent = false;
    };
  }, [resetKey]);
  return result;
};

/** For async work that should stop when its component has gone. */
export const useIsMounted = () => {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return () => isMounted.current;
};
