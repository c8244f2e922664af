// The globals of React Native's runtime: timers, text encoding, logging and calls into JavaScript.
import { phone } from '../engine';
import { noteProblem } from '../problems';

type Task = (...args: unknown[]) => void;
type Timer = { run: () => void; at: number; every?: number };

const timers = new Map<number, Timer>();
let lastId = 0;
let time = 0;

export const now = () => time;

/** Runs the timer that is due first, and lets promises continue before the next. */
const runNext = () => {
  const [next] = [...timers]
    .filter(([, { at }]) => at <= time)
    .sort(([, one], [, other]) => one.at - other.at);
  if (!next) return;
  setImmediate(runNext);
  const [id, timer] = next;
  if (timer.every) timer.at = time + timer.every;
  else timers.delete(id);
  timer.run();
};

/**
 * The phone's time passes with the turns of the event loop, which its backend shares. So a busy machine slows the phone
 * down, but never makes a request time out.
 */
const tick = 10;
setInterval(() => {
  time += tick;
  runNext();
}, tick);

/** The app ignores a press that comes right after another. */
export const skipSecond = () => {
  time += 1_000;
};

const add = (run: Task, delay: number, args: unknown[], every?: number) => {
  lastId += 1;
  timers.set(lastId, { run: () => run(...args), at: time + (delay || 0), every });
  if (!delay) setImmediate(runNext);
  return lastId;
};
const remove = (id: number) => void timers.delete(id);

const timerFunctions = {
  setTimeout: (run: Task, delay = 0, ...args: unknown[]) => add(run, delay, args),
  clearTimeout: remove,
  setInterval: (run: Task, delay = 0, ...args: unknown[]) => add(run, delay, args, Math.max(tick, delay)),
  clearInterval: remove,
  requestAnimationFrame: (run: Task) => add(() => run(time), 16, []),
  cancelAnimationFrame: remove,
};

type ReactTask = { id: number; run: (isLate: boolean) => ReactTask['run'] | undefined };

const scheduleReactTask = (task: ReactTask) => {
  task.id = add(
    () => {
      const rest = task.run(false);
      if (typeof rest === 'function') scheduleReactTask(Object.assign(task, { run: rest }));
    },
    0,
    [],
  );
  return task;
};

/**
 * Runs each of React's tasks in a turn of its own, as phones do. Without this, React would take microtasks, and a list
 * that renders until a timer ends that would never see it.
 */
const reactScheduler = {
  unstable_ImmediatePriority: 1,
  unstable_UserBlockingPriority: 2,
  unstable_NormalPriority: 3,
  unstable_LowPriority: 4,
  unstable_IdlePriority: 5,
  unstable_getCurrentPriorityLevel: () => 3,
  unstable_scheduleCallback: (_priority: number, run: ReactTask['run']) => scheduleReactTask({ id: 0, run }),
  unstable_cancelCallback: ({ id }: ReactTask) => remove(id),
  unstable_shouldYield: () => false,
  unstable_requestPaint: () => {},
  unstable_now: now,
};

const encoder = new TextEncoder();

const encoding = {
  TextEncoder: class {
    encode(value = '') {
      return new phone.Uint8Array(encoder.encode(value));
    }
  },
  TextDecoder,
  atob,
  btoa,
};

const callableModules = new Map<string, () => Record<string, Task>>();

/** Sends an event to the listeners in JavaScript. */
export const emitToJavaScript = (name: string, event?: unknown) =>
  callableModules.get('RCTDeviceEventEmitter')?.().emit?.(name, event);

const noViewConfig = {
  NativeProps: {},
  bubblingEventTypes: {},
  directEventTypes: {},
  Commands: {},
  Constants: {},
};

export const installRuntime = () =>
  Object.assign(phone, timerFunctions, encoding, {
    global: phone,
    nativeRuntimeScheduler: reactScheduler,
    HermesInternal: { hasPromise: () => true, getRuntimeProperties: () => ({}) },
    RN$Bridgeless: true,
    RN$registerCallableModule: (name: string, load: () => Record<string, Task>) =>
      callableModules.set(name, load),
    RN$handleException: (error: unknown) => {
      noteProblem('Uncaught error', error);
      return true;
    },
    RN$LegacyInterop_UIManager_getConstants: () => ({ RNSScreen: noViewConfig }),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: () => noViewConfig,
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
    nativeLoggingHook: (message: string, level: number) => {
      if (level >= 3) noteProblem('Logged error', new Error(message));
    },
  });
