export const sleep = (milliseconds: number) =>
  new Promise<void>(resolve => {
    setTimeout(resolve, milliseconds);
  });

/** Runs a task once animations and touches leave room for it, within a second at the latest. */
export const runWhenIdle = (task: () => void) => {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(task, { timeout: 1000 });
  else setTimeout(task, 50);
};

/** Runs tasks one after another, each in a quiet moment; one that fails doesn't keep back the next. */
export const scheduleLowPriorityPromises = ([task, ...later]: readonly (() => Promise<unknown>)[]) => {
  if (!task) return;
  runWhenIdle(async () => {
    await task().catch(() => undefined);
    scheduleLowPriorityPromises(later);
  });
};
