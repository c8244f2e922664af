/*
 * Starts the app in a browser against a fresh backend per test, and checks that it shows content
 * or recovers when requests, a screen or a script download fail, and that it keeps its column in a
 * wide window. Failures come from two sides: page routes abort or hang requests, while `setRules`
 * changes what the backend answers. Routes have to be in place before the navigation they should
 * affect, and cached content has to be in storage before a reload relies on it.
 */
import type { Page } from 'playwright-core';
import { startApp } from './startApp';
import { button, eventually, press, see, seeHome, seeNo } from './steps';
import { readStoredText, waitUntilHomeFeedStored, waitUntilStored } from './storage';

/**
 * `$` admits only the bare path "/", while the other alternatives are prefixes: "/_expo/x.js"
 * passes, "/v2/thread-quibs" doesn't.
 */
const isPartOfPage = ({ pathname }: URL) => /^\/($|_expo|assets|favicon)/.test(pathname);

/** The page itself still loads, like an installed app; every other request fails or hangs. */
const cutOffBackend = async (page: Page, { hangs = false } = {}) => {
  // Removes the handler of an earlier call, so that its mode doesn't linger; errors of handlers
  // still running are ignored.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  // With `hangs`, the handler returns without settling the route, which leaves the request
  // pending.
  await page.route('**', async route => {
    if (isPartOfPage(new URL(route.request().url()))) await route.continue();
    else if (!hangs) await route.abort();
  });
};

const newestQuib = 'Peas are up.';

test('the cached feed shows without a backend, and still does once it is back', async () => {
  const app = await startApp();
  await app.post('dot', newestQuib);
  const page = await app.open();
  await see(page, newestQuib);
  await waitUntilHomeFeedStored(page, newestQuib);

  for (const hangs of [false, true]) {
    await cutOffBackend(page, { hangs });
    await page.reload();
    await see(page, newestQuib);
  }

  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await page.reload();
  await seeHome(page);
  await see(page, newestQuib);
});

test('a first start without a backend shows an error, and "Try again" recovers', async () => {
  const app = await startApp();
  // Opens an icon instead of the app, so that the routes are in place before the app's first
  // request.
  const page = await app.open('/favicon.ico', { as: null });
  await cutOffBackend(page);
  await page.goto(app.url);
  await see(page, 'Try again');
  await page.unrouteAll();
  await press(page, 'Try again');
  await page.getByRole('button', { name: 'Sign in' }).waitFor();
});

test('a crashed screen leaves the others usable, and signing out from it clears storage', async () => {
  const app = await startApp();
  await app.post('dot', newestQuib);
  const page = await app.open();
  // The request succeeds, but its quib has no fields, so the screen itself fails rather than the
  // download.
  await app.setRules([{ operation: 'GET /v2/thread-quibs', body: { result: { quibs: [{}] } } }]);
  const openThread = () => press(page, page.getByText(newestQuib).first());

  await openThread();
  await see(page, 'We encountered an unexpected error.');
  await press(page, page.getByRole('tab', { name: 'Home', exact: true }));
  await see(page, newestQuib);

  await openThread();
  // Otherwise the check after signing out could pass merely because the name had not been stored
  // yet.
  await waitUntilStored(page, 'juniper');
  // A long press, held until the menu opens.
  await page.getByRole('button', { name: 'Error' }).hover();
  await page.mouse.down();
  await button(page, 'Reset').waitFor();
  await page.mouse.up();
  await press(page, 'Reset');
  await page.getByRole('button', { name: 'Sign in' }).waitFor();
  await eventually(async () => expect((await readStoredText(page)).includes('juniper')).toBe(false));
  await page.reload();
  await page.getByRole('button', { name: 'Sign in' }).waitFor();
});

test('in a wide window the app and its drawer stay in a centred column', async () => {
  const app = await startApp();
  const page = await app.open('/', { viewport: { width: 1280, height: 800 } });
  await seeHome(page);
  const tabs = await page
    .getByRole('tab')
    .evaluateAll(elements =>
      elements.map(element => element.getBoundingClientRect()).map(({ left, right }) => [left, right]),
    );
  // A centred column of 430 pixels in 1280 spans 425 to 855.
  expect(Math.min(...tabs.flat())).toBeGreaterThanOrEqual((1280 - 430) / 2);
  expect(Math.max(...tabs.flat())).toBeLessThanOrEqual((1280 + 430) / 2);
  const beside = await page.evaluate(() => document.elementFromPoint(100, 400)?.tagName);
  expect(beside).toMatch(/BODY|HTML/);
});

test('the feed shows without the other screens’ script, and a failed download of it can be retried', async () => {
  const app = await startApp();
  await app.post('dot', newestQuib);
  const page = await app.open('/favicon.ico');
  // Has to follow `app.open`, which removes all routes after storing the session.
  await page.route('**/screens-*.js', route => route.abort());
  await page.goto(app.url);
  await press(page, page.getByText(newestQuib).first());
  await see(page, 'Try again');

  await page.unrouteAll();
  await press(page, 'Try again');
  await seeNo(page, 'Try again');
  await see(page, newestQuib);
});
