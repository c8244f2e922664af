import { execFileSync } from 'node:child_process';
import { mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { startBackend } from '../backend/startBackend';
import { signIn } from '../e2e/steps';
import { createMeter } from './benchMeter';
import { exportWeb } from './exportWeb';
import { findChromium } from './findChromium';
import { root } from './processes';

/** How many times slower than this machine the phone is that the browser stands for. */
const slowdown = 6;
const viewport = { width: 390, height: 844 };
const quibsToScroll = 500;
const quibsInPage = 15;
const startsUntilCompiled = 2;
const apiCalls = ['*/v?/*', '*/healthcheck', '*/current-time'].map(urlPattern => ({ urlPattern }));

const ms = (time: number) => `${Math.round(time)} ms`;
const megabytes = (bytes: number) => `${(bytes / 1e6).toFixed(1)} MB`;
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1] ?? 0;
const report = (what: string, ...figures: string[]) => console.log(what.padEnd(36), figures.join(', '));

const waitForQuibs = (page: Page) =>
  page.getByRole('button', { name: 'Like', exact: true }).first().waitFor({ timeout: 60_000 });

type Start = { backendHangs?: boolean };

const openSlowPage = async (context: BrowserContext, url: string, { backendHangs }: Start = {}) => {
  const page = await context.newPage();
  const devTools = await context.newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
  // Held back and never let go; routes of the page would have it load without the browser's cache.
  if (backendHangs) await devTools.send('Fetch.enable', { patterns: apiCalls });
  await page.goto(url, { waitUntil: 'commit' });
  await waitForQuibs(page);
  return { page, devTools };
};
type SlowPage = Awaited<ReturnType<typeof openSlowPage>>;

const forgetServerData = async (context: BrowserContext, url: string) => {
  const page = await context.newPage();
  // A file of the same origin: the app itself would hold the store open.
  await page.goto(`${url}/favicon.ico`);
  await page.evaluate(
    () =>
      new Promise(done => {
        indexedDB.deleteDatabase('brimlark').onsuccess = done;
      }),
  );
  await page.close();
};

const measureStart = async (
  context: BrowserContext,
  url: string,
  { prepare, ...start }: Start & { prepare?: () => Promise<void> } = {},
) => {
  const times: number[] = [];
  while (times.length < 3) {
    await prepare?.();
    const { page } = await openSlowPage(context, url, start);
    times.push(await page.evaluate(() => window.meter.getFirstQuibAt()));
    // Time for the persisted copy, which the next start finds.
    await page.waitForTimeout(4000);
    await page.close();
  }
  return ms(median(times));
};

const measureStarts = async (context: BrowserContext, url: string) => {
  const prepare = () => forgetServerData(context, url);
  report('First quib, nothing cached', await measureStart(context, url, { prepare }));
  report('First quib, cached', await measureStart(context, url));
  report('First quib, cached, backend hangs', await measureStart(context, url, { backendHangs: true }));
};

const measureMemory = async ({ devTools }: SlowPage) => {
  await devTools.send('HeapProfiler.collectGarbage');
  return megabytes((await devTools.send('Runtime.getHeapUsage')).usedSize);
};

type TracedFrame = { name?: string; args?: { hasPartialUpdate?: boolean } };

/** What reaches the screen: a browser scrolls on while the page is busy, and shows what is drawn already. */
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

  const dropped = frames.filter(({ name }) => name === 'DroppedFrame');
  const scrolledOn = dropped.filter(({ args }) => args?.hasPartialUpdate).length;
  return {
    drawn: frames.filter(({ name }) => name === 'DrawFrame').length,
    dropped: dropped.length - scrolledOn,
    /** Scrolled as they should, though without what the page was still drawing. */
    scrolledOn,
  };
};

/** Drags with a finger until there is nothing left to see; gives what it cost. */
const scroll = async (slow: SlowPage, direction: 1 | -1, isDone: () => Promise<boolean>) => {
  const { page, devTools } = slow;
  await page.evaluate(() => window.meter.takeCosts());
  const { drawn, dropped, scrolledOn } = await traceFrames(slow, async () => {
    while (!(await isDone())) {
      await devTools.send('Input.synthesizeScrollGesture', {
        x: viewport.width / 2,
        y: viewport.height / 2,
        yDistance: -6000 * direction,
        speed: 3000,
        gestureSourceType: 'mouse',
      });
    }
  });
  const { empty, copied } = await page.evaluate(() => window.meter.takeCosts());
  return {
    frames: `${dropped} of ${drawn + dropped} frames dropped, ${scrolledOn} ahead of the page`,
    rows: `for ${ms(empty.time)} in all, over ${Math.round(empty.points)} points at most`,
    copied: `${megabytes(copied.characters)} in ${ms(copied.time)}`,
  };
};

const measureScrolling = async (slow: SlowPage) => {
  let quibs = 0;
  slow.page.on('requestfinished', request => {
    if (request.url().endsWith('/v2/feed-items')) quibs += quibsInPage;
  });
  const memory = [await measureMemory(slow)];
  const down = await scroll(slow, 1, async () => quibs >= quibsToScroll);
  memory.push(await measureMemory(slow));
  const up = await scroll(slow, -1, () => slow.page.evaluate(() => window.meter.isAtTop()));
  memory.push(await measureMemory(slow));
  report(`Scrolling ${quibsToScroll} quibs`, down.frames);
  report('  rows missing', down.rows);
  report('  the persisted copy meanwhile', down.copied);
  report('  and back to the top', up.frames);
  report('  rows missing', up.rows);
  report('  memory before, at the end, after', ...memory);
};

const measurePresses = async ({ page }: SlowPage) => {
  const likes: Awaited<ReturnType<Window['meter']['pressLike']>>[] = [];
  const threads: number[] = [];
  while (likes.length < 5) {
    likes.push(await page.evaluate(() => window.meter.pressLike()));
    await page.waitForTimeout(1000);
  }
  while (threads.length < 5) {
    threads.push(await page.evaluate(() => window.meter.openThread()));
    await page.waitForTimeout(2000);
    await page.goBack();
    await page.waitForTimeout(1000);
  }
  const rows = likes.map(({ drawnRows }) => drawnRows);
  report(
    'A like shows after',
    ms(median(likes.map(({ time }) => time))),
    `${Math.max(...rows)} rows redrawn`,
  );
  report('A tapped quib opens after', ms(median(threads)));
};

const measureBundles = () => {
  const platforms = ['android', 'ios'];
  execFileSync(
    'expo',
    ['export', ...platforms.flatMap(platform => ['--platform', platform]), '--output-dir', 'dist/phone'],
    { cwd: root, stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, CI: '1' } },
  );
  for (const platform of platforms) {
    const folder = join(root, 'dist/phone/_expo/static/js', platform);
    const sizes = readdirSync(folder).map(file => statSync(join(folder, file)).size);
    report(`Bundle for ${platform}`, megabytes(sizes.reduce((sum, size) => sum + size, 0)));
  }
};

const main = async () => {
  exportWeb('dist/web');
  const backend = await startBackend({ webRoot: join(root, 'dist/web'), weeks: 8 });
  // Only a browser with a profile keeps the compiled app, which phones get compiled.
  const profile = mkdtempSync(join(tmpdir(), 'brimlark-'));
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    viewport,
    hasTouch: true,
  });
  // The compiler of these scripts names functions by a helper that the page doesn't have.
  await context.addInitScript(`globalThis.__name = value => value; window.meter = (${createMeter})()`);

  const visit = await context.newPage();
  await visit.goto(backend.url);
  await signIn(visit);
  for (let start = 0; start < startsUntilCompiled; start += 1) {
    await visit.reload();
    await waitForQuibs(visit);
    await visit.waitForTimeout(2000);
  }
  await visit.close();

  console.log(`On a phone ${slowdown} times slower than this machine:\n`);
  await measureStarts(context, backend.url);
  const slow = await openSlowPage(context, backend.url);
  await measurePresses(slow);
  await measureScrolling(slow);
  await context.close();
  rmSync(profile, { recursive: true, force: true });
  await backend.close();
  measureBundles();
};

main();
