import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import { press, see, seeHome, signIn } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app.close());

const isPartOfPage = ({ pathname }: URL) => /^\/($|_expo|assets|favicon)/.test(pathname);

/** The page itself still loads, as an installed app would; everything it asks of the network fails. */
const cutOffBackend = (page: Page) =>
  page.route('**', route =>
    isPartOfPage(new URL(route.request().url())) ? route.continue() : route.abort(),
  );

const newestQuib = 'gm';
const seeNewestQuib = (page: Page) => page.getByText(newestQuib, { exact: true }).first().waitFor();

test('a feed that was seen once is there without a backend, and goes on when there is one again', async () => {
  const page = await app.visit();
  await signIn(page);
  await seeNewestQuib(page);
  // The copy of the cache is written after a pause.
  await page.waitForTimeout(3000);

  await cutOffBackend(page);
  await page.reload();
  await seeNewestQuib(page);

  await page.unrouteAll();
  await page.reload();
  await seeHome(page);
  await seeNewestQuib(page);
});

test('a first start without a backend says so, and "Try again" leads on', async () => {
  const page = await app.visit('/favicon.ico');
  await cutOffBackend(page);
  await page.goto(app.url);
  await see(page, 'Try again');
  await page.unrouteAll();
  await press(page, 'Try again');
  await page.getByRole('button', { name: 'Sign in' }).waitFor();
});

test('in a wide window the app keeps to a column in the middle, its drawer too', async () => {
  const page = await app.visit();
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.reload();
  await signIn(page);
  const tabs = await page
    .getByRole('tab')
    .evaluateAll(elements =>
      elements.map(element => element.getBoundingClientRect()).map(({ left, right }) => [left, right]),
    );
  expect(Math.min(...tabs.flat())).toBeGreaterThanOrEqual((1280 - 430) / 2);
  expect(Math.max(...tabs.flat())).toBeLessThanOrEqual((1280 + 430) / 2);
  const beside = await page.evaluate(() => document.elementFromPoint(100, 400)?.tagName);
  expect(beside).toMatch(/BODY|HTML/);
});
