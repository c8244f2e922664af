import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, type CDPSession, chromium, type Page } from 'playwright-core';
import { startBackend } from '../../../backend/startBackend';
import { signIn } from '../../../e2e/steps';
import { findChromium } from '../../findChromium';
import { root } from '../../processes';
import { createMeter } from './meter';

/** CPU throttling that makes this machine about as fast as a cheap phone. */
export const slowdown = 6;
export const viewport = { width: 390, height: 844 };
export const webRoot = join(root, 'dist/web');

/** The browser uses its code cache from the third load on. Phones ship bytecode, so that is the fair comparison. */
const warmUpLoads = 2;

export type SlowPage = { page: Page; devTools: CDPSession };

export type Bench = {
  backend: Awaited<ReturnType<typeof startBackend>>;
  context: BrowserContext;
  /** Starts the signed-in app in a new throttled tab and waits for the home feed. `prepare` runs before it loads. */
  openApp: (prepare?: (slow: SlowPage) => Promise<unknown>) => Promise<SlowPage>;
};

export type Scenario = (bench: Bench) => Promise<void>;

/** Runs `script` in each page before the app. It is sent as text, so it can't use anything from outside itself. */
export const addPageScript = (context: BrowserContext, name: keyof Window, script: () => unknown) =>
  // tsx wraps named functions in a `__name` helper, which the page doesn't have.
  context.addInitScript(`globalThis.__name = value => value; window.${name} = (${script})()`);

const waitForQuibs = (page: Page) =>
  page.waitForFunction(() => window.meter.getFirstQuibAt(), null, { polling: 250, timeout: 120_000 });

const signInAndWarmUp = async (context: BrowserContext, url: string) => {
  const page = await context.newPage();
  await page.goto(url);
  await signIn(page);
  for (let load = 0; load < warmUpLoads; load += 1) {
    await page.reload();
    await waitForQuibs(page);
    await page.waitForTimeout(2000);
  }
  await page.close();
};

/** Each scenario gets its own backend and browser profile, so that none affects another's figures. */
export const runScenario = async (scenario: Scenario) => {
  const backend = await startBackend({ webRoot, weeks: 8 });
  // Only a browser with a profile on disk keeps a code cache.
  const profile = mkdtempSync(join(tmpdir(), 'brimlark-'));
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    viewport,
    hasTouch: true,
  });

  const openApp: Bench['openApp'] = async prepare => {
    const page = await context.newPage();
    const devTools = await context.newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
    await prepare?.({ page, devTools });
    await page.goto(backend.url, { waitUntil: 'commit' });
    await waitForQuibs(page);
    return { page, devTools };
  };

  try {
    await addPageScript(context, 'meter', createMeter);
    await signInAndWarmUp(context, backend.url);
    await scenario({ backend, context, openApp });
  } finally {
    await context.close();
    rmSync(profile, { recursive: true, force: true });
    await backend.close();
  }
};
