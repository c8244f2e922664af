import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Page,
} from 'playwright-core';
import { findHeadlessChromium } from '../scripts/findChromium';
import { trackActivity } from './steps';

/** Set by `environment.js`. */
declare const currentTest: { name: string; errors: unknown[] };

const phone: BrowserContextOptions = { viewport: { width: 390, height: 844 }, hasTouch: true };
const screenshotFolder = 'dist/failures';

let browser: Browser;
let uncaughtErrors: Error[] = [];
let cleanups: (() => Promise<unknown>)[] = [];

/** Runs after the current test, once its pages are closed. */
export const afterTest = (cleanup: () => Promise<unknown>) => cleanups.push(cleanup);

/** Screens slide in at once, so that a test never reads the position of one that is still moving. */
const skipSlides = `(() => {
  const { animate } = Element.prototype;
  Element.prototype.animate = function (frames, timing) {
    return animate.call(this, frames, { ...timing, duration: 0 });
  };
})()`;

/** A phone-sized page with storage of its own, closed after the current test. */
export const newPage = async (options: BrowserContextOptions) => {
  const context = await browser.newContext({ ...phone, ...options });
  context.on('weberror', event => uncaughtErrors.push(event.error()));
  await context.addInitScript(trackActivity('-Infinity'));
  // A test that says which motion it wants is about the slides.
  if (!options.reducedMotion) await context.addInitScript(skipSlides);
  return context.newPage();
};

const describePage = async (page: Page, name: string) => {
  const path = join(screenshotFolder, `${name.replace(/\W+/g, '-').slice(0, 120)}.png`);
  try {
    const content = await page.locator('body').ariaSnapshot({ timeout: 10_000 });
    mkdirSync(screenshotFolder, { recursive: true });
    await page.screenshot({ path, timeout: 10_000 });
    return `${page.url()} (${path})\n${content.split('\n').slice(0, 120).join('\n')}`;
  } catch (error) {
    return `${page.url()} could not be read: ${error}`;
  }
};

/** The uncaught errors of the current test's pages and, if anything went wrong, what the pages show. */
const describeFailure = async () => {
  if (!currentTest.errors.length && !uncaughtErrors.length) return [];
  const pages = browser.contexts().flatMap(context => context.pages());
  const screens = await Promise.all(
    pages.map((page, index) => describePage(page, `${index} ${currentTest.name}`)),
  );
  return [
    ...uncaughtErrors.map(error => `Uncaught in the page: ${error.stack || error.message}`),
    ...screens.map(screen => `On the screen at ${screen}`),
  ];
};

/** A route that still waits for the backend's response would otherwise fail this test and the next. */
const closeContext = async (context: BrowserContext) => {
  for (const routed of [context, ...context.pages()]) await routed.unrouteAll({ behavior: 'ignoreErrors' });
  await context.close();
};

beforeAll(async () => {
  browser = await chromium.launch({ executablePath: findHeadlessChromium() });
});

afterEach(async () => {
  const report = await describeFailure();
  await Promise.all(browser.contexts().map(closeContext));
  await Promise.all(cleanups.map(cleanup => cleanup()));
  cleanups = [];
  uncaughtErrors = [];
  // Without a stack, which would only point here.
  if (report.length) throw Object.assign(new Error(report.join('\n\n')), { stack: '' });
});

afterAll(() => browser.close());
