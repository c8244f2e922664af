import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import { press, readStoredText, see, seeHome, signIn } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app.close());
beforeEach(() => app.setRules([]));

const isPartOfPage = ({ pathname }: URL) => /^\/($|_expo|assets|favicon)/.test(pathname);

/** The page itself still loads, as an installed app would; everything it asks of the network fails or hangs. */
const cutOffBackend = async (page: Page, { hangs = false } = {}) => {
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await page.route('**', async route => {
    if (isPartOfPage(new URL(route.request().url()))) await route.continue();
    else if (!hangs) await route.abort();
  });
};

const newestQuib = 'gm';
const seeNewestQuib = (page: Page) => page.getByText(newestQuib, { exact: true }).first().waitFor();

test('a feed that was seen once is there without a backend, and goes on when there is one again', async () => {
  const page = await app.visit();
  await signIn(page);
  await seeNewestQuib(page);
  // The copy of the cache is written after a pause.
  await page.waitForTimeout(3000);

  for (const hangs of [false, true]) {
    await cutOffBackend(page, { hangs });
    await page.reload();
    await seeNewestQuib(page);
  }

  await page.unrouteAll({ behavior: 'ignoreErrors' });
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

test('a screen that breaks leaves the others usable, and signing out on it leaves nothing behind', async () => {
  const page = await app.visit();
  await signIn(page);
  await app.setRules([{ operation: 'GET /v2/thread-quibs', body: { result: { quibs: [{}] } } }]);
  const openThread = () => page.getByText(newestQuib, { exact: true }).first().click({ delay: 50 });

  await openThread();
  await see(page, 'We encountered an unexpected error.');
  await page.getByRole('tab', { name: 'Home', exact: true }).click();
  await seeNewestQuib(page);

  await page.waitForTimeout(550);
  await openThread();
  await page.getByRole('button', { name: 'Error' }).click({ delay: 700 });
  await press(page, 'Reset');
  await page.getByRole('button', { name: 'Sign in' }).waitFor();
  while ((await readStoredText(page)).includes('juniper')) await page.waitForTimeout(200);
  await page.reload();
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
