import { useState } from 'react';
import { useLatest } from '@/utilities/hooks';
import { trackError } from './trackError';

export type AsyncActionOptions<Result> = {
  /**
   * Reports a failure and tells the user. By default it is only reported. A function that it returns is called when
   * the action runs again, to hide what is then out of date.
   */
  onError?: (error: unknown) => unknown;
  /** The record that the action is for, in a recycled row. Busy and error don't carry over to another one. */
  key?: string | number;
  /** Keeps the action busy after it returned such a result, until `release` is called. */
  staysBusyIf?: (result: Result) => boolean;
};

type State = { key?: string | number; isBusy: boolean; error?: unknown };

type Run = { key?: string | number; isSettled: boolean; isReleased: boolean };

type Current<Args extends unknown[], Result> = AsyncActionOptions<Result> & {
  action: (...args: Args) => Promise<Result>;
};

const createRunner = <Args extends unknown[], Result>(
  latest: { current: Current<Args, Result> },
  setState: (state: State) => void,
) => {
  // Not state: a second press can arrive before the next render.
  let active: Run | undefined;
  let hideFailure: unknown;

  const end = (ended: Run, error?: unknown) => {
    if (active !== ended) return;
    active = undefined;
    setState({ key: ended.key, isBusy: false, error });
  };

  const run = async (...args: Args): Promise<Result | undefined> => {
    const { action, key, onError = trackError, staysBusyIf } = latest.current;
    if (active && active.key === key) return undefined;
    const started: Run = { key, isSettled: false, isReleased: false };
    active = started;
    setState({ key, isBusy: true });
    if (typeof hideFailure === 'function') hideFailure();
    hideFailure = undefined;
    try {
      const result = await action(...args);
      started.isSettled = true;
      if (started.isReleased || !staysBusyIf?.(result)) end(started);
      return result;
    } catch (error) {
      end(started, error);
      hideFailure = onError(error);
      return undefined;
    }
  };

  const release = () => {
    if (active?.isSettled) end(active);
    else if (active) active.isReleased = true;
  };

  return { run, release };
};

/**
 * The busy and error state of a button's async action. `run` is stable, ignores calls while the action is busy, and
 * resolves to undefined when it was ignored or failed. An action that outlives its component still runs to its end.
 */
export const useAsyncAction = <Args extends unknown[], Result>(
  action: (...args: Args) => Promise<Result>,
  options: AsyncActionOptions<Result> = {},
) => {
  const latest = useLatest({ ...options, action });
  const [state, setState] = useState<State>({ isBusy: false });
  const [{ run, release }] = useState(() => createRunner(latest, setState));
  const isCurrent = state.key === options.key;
  return { run, release, isBusy: isCurrent && state.isBusy, error: isCurrent ? state.error : undefined };
};
