import { megabytes } from './report';
import { type SlowPage, viewport } from './session';

type TracedFrame = { name?: string; args?: { hasPartialUpdate?: boolean } };

const mostFlings = 200;

const traceFrames = async ({ devTools }: SlowPage, act: () => Promise<void>) => {
  const frames: TracedFrame[] = [];
  const collect = ({ value }: { value: TracedFrame[] }) => frames.push(...value);
  const hasEnded = new Promise(resolve => devTools.once('Tracing.tracingComplete', resolve));
  devTools.on('Tracing.dataCollected', collect);
  await devTools.send('Tracing.start', {
    traceConfig: {
      includedCategories: ['disabled-by-default-devtools.timeline.frame'],
      excludedCategories: ['*'],
    },
  });
  await act();
  await devTools.send('Tracing.end');
  await hasEnded;
  devTools.off('Tracing.dataCollected', collect);
  return frames;
};

/** Scrolls the list in the middle of the screen until `isDone`, and describes the frames for `report`. */
export const scrollUntil = async (
  slow: SlowPage,
  direction: 'down' | 'up',
  isDone: () => boolean | Promise<boolean>,
) => {
  const frames = await traceFrames(slow, async () => {
    for (let flings = 0; !(await isDone()); flings += 1) {
      if (flings === mostFlings)
        throw new Error(`Still not done after scrolling ${direction} ${flings} times`);
      await slow.devTools.send('Input.synthesizeScrollGesture', {
        x: viewport.width / 2,
        y: viewport.height / 2,
        yDistance: direction === 'down' ? -6000 : 6000,
        speed: 3000,
        gestureSourceType: 'mouse',
      });
    }
  });
  const drawn = frames.filter(({ name }) => name === 'DrawFrame').length;
  const late = frames.filter(({ name }) => name === 'DroppedFrame');
  // A partial frame scrolled on time, but without the main thread's latest changes.
  const partial = late.filter(({ args }) => args?.hasPartialUpdate).length;
  const dropped = late.length - partial;
  return `${dropped} of ${drawn + dropped} frames dropped, ${partial} partial`;
};

export const measureMemory = async ({ devTools }: SlowPage) => {
  await devTools.send('HeapProfiler.collectGarbage');
  return megabytes((await devTools.send('Runtime.getHeapUsage')).usedSize);
};

/** How long the main thread has been busy, in milliseconds. Only the difference of two calls means something. */
export const busyTime = async ({ devTools }: SlowPage) => {
  await devTools.send('Performance.enable');
  const { metrics } = await devTools.send('Performance.getMetrics');
  return (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0) * 1000;
};
