export const sleep = (milliseconds: number) =>
  new Promise<void>(resolve => {
    setTimeout(resolve, milliseconds);
  });

/** Lets taps and frames through. In a hidden browser tab, a timer would take a second. */
export const yieldToEvents = () =>
  new Promise<void>(resolve => {
    if (!('MessageChannel' in globalThis)) {
      setTimeout(resolve, 0);
      return;
    }
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(null);
  });

/** Runs a task when the JS thread is idle, within a second at the latest. */
export const runWhenIdle = (task: () => void) => {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(task, { timeout: 1000 });
  else setTimeout(task, 50);
};

/** Runs tasks one after another when idle; a failure doesn't stop the rest. */
export const scheduleLowPriorityPromises = ([task, ...later]: readonly (() => Promise<unknown>)[]) => {
  if (!task) return;
  runWhenIdle(async () => {
    await task().catch(() => undefined);
    scheduleLowPriorityPromises(later);
  });
};

/** Resolves when the app is idle, or after 100 ms: an endless animation must not block the caller. */
export const waitForInteractions = () =>
  new Promise<void>(resolve => {
    if ('requestIdleCallback' in globalThis) requestIdleCallback(() => resolve(), { timeout: 100 });
    else setTimeout(resolve, 0);
  });

/** Resolves once the next frame is painted, or after 250 ms: an app in the background paints none. */
export const waitForPaint = () =>
  new Promise<void>(resolve => {
    const timer = setTimeout(resolve, 250);
    requestAnimationFrame(() => {
      clearTimeout(timer);
      setTimeout(resolve, 0);
    });
  });
