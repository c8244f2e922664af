import { createQueues } from '@/utilities/createQueue';

const inTurnHere = createQueues();

/**
 * Runs the tasks of one name one after another, across all tabs, or within this one in a browser without locks. A tab
 * that is closed gives up its turn.
 */
export const inTurnFor = <Result>(name: string, task: () => Promise<Result>): Promise<Result> =>
  'locks' in navigator ? (navigator.locks.request(name, task) as Promise<Result>) : inTurnHere(name, task);

/** Far longer than a step takes. The browser may have frozen the tab whose turn it is. */
const longestTurn = 5000;

const takeTurn = async <Result>(name: string, step: () => Promise<Result>) => {
  let running: Promise<Result> | undefined;
  const run = () => {
    running = step();
    return running;
  };
  const request = async (isStealing: boolean) => {
    const options = isStealing ? { steal: true } : { signal: AbortSignal.timeout(longestTurn) };
    await navigator.locks.request(name, options, run);
  };
  // Also rejects if another tab takes this turn away, which doesn't end the step, and if the browser has no locks.
  await request(false).catch(() => {});
  if (!running) await request(true).catch(() => {});
  return running ?? step();
};

/** For short steps that can't wait for long: they take the turn away from a tab that keeps it. */
export const inShortTurnFor = <Result>(name: string, step: () => Promise<Result>) =>
  inTurnHere(name, () => takeTurn(name, step));
