/*
 * Checks what readers notice while they scroll a feed: how new quibs arrive, whether the position
 * is kept, what the tabs do and how a failed load is retried. Most tests first post thirty
 * numbered quibs, so that a number tells how far down a quib lies.
 */
import type { Page } from 'playwright-core';
import { type App, startApp } from './startApp';
import {
  eventually,
  holdRequests,
  isInViewport,
  press,
  restingBox,
  scroll,
  scrollTo,
  see,
  seeNo,
} from './steps';
import { waitUntilHomeFeedStored } from './storage';

/**
 * The tab's name may go on after the feed's, but only past a word boundary: "walks" also finds
 * "walks, 3 new", not "walksmith".
 */
const openTab = (page: Page, name: string) =>
  page.getByRole('tab', { name: new RegExp(`^${name}\\b`) }).click();

/** Fills the top of the feed with "<label> 1." to "<label> 30.", in that order. */
const fillFeed = async (app: App, label: string, channelKey?: string) => {
  // Counts down because the newest quib comes first: number 1 is posted last and lands on top.
  // Awaiting each post keeps that order.
  for (let number = 30; number > 0; number -= 1) await app.post('dot', `${label} ${number}.`, { channelKey });
};

test('new quibs are offered by a button, and also load on pull to refresh', async () => {
  const app = await startApp();
  await fillFeed(app, 'Pea');
  const page = await app.open();
  await see(page, 'Pea 1.');
  // From here on the app considers its feed up to date, and listens for news.
  await eventually(async () => expect(await app.requests('GET /v2/unseen')).not.toEqual([]));
  // Repeats the ping until `push` answers 1, for the one open page. News sent before the page is
  // connected would not reach it.
  await eventually(async () => expect(await app.push({ messageType: 'ping' })).toBe(1));

  await scrollTo(page, 'Pea 20.');
  app.say([{ by: 'pilar', text: 'Second helping, anyone?' }]);
  await press(page, 'New quibs');
  const newest = page.getByText('Second helping, anyone?');
  await eventually(async () => expect(await isInViewport(newest)).toBe(true));
  await restingBox(newest);

  await app.post('dot', 'Is there any soup left?');
  // The feed is at the top already, so scrolling up by another 900 acts as the pull to refresh.
  await scroll(page, -900);
  await see(page, 'Is there any soup left?');
});

test('a feed keeps its scroll position while a thread is open', async () => {
  const app = await startApp();
  await fillFeed(app, 'Pea');
  const page = await app.open();
  await see(page, 'Pea 1.');
  const quib = await scrollTo(page, 'Pea 12.');
  const { y } = await restingBox(quib);
  await press(page, quib);
  await see(page, 'Reply to @dot');
  await restingBox(quib);
  await page.goBack();
  await seeNo(page, 'Reply to @dot');
  expect((await restingBox(quib)).y).toBe(y);
});

test('the header hides on scroll; the Home tab first scrolls to the top, then opens the home feed', async () => {
  const app = await startApp();
  await fillFeed(app, 'Step', 'walks');
  const page = await app.open();
  const menu = page.getByRole('button', { name: 'Open menu' }).first();
  // Without a box the button counts as lying at -1, just like one that has moved above the upper
  // edge.
  const hasHeader = async () => ((await menu.boundingBox())?.y ?? -1) >= 0;
  // The home feed shows these quibs too; the channel's page comes after it.
  const top = page.getByText('Step 1.').nth(1);

  await openTab(page, 'walks');
  await restingBox(top);
  await scroll(page, 1500);
  await eventually(async () => expect(await hasHeader()).toBe(false));

  const home = page.getByRole('tab', { name: 'Home', exact: true });
  // Pressed while the channel is scrolled down, the tab only goes back to its top; pressed again
  // there, it leaves for the home feed.
  await press(page, home);
  await eventually(async () => expect(await hasHeader()).toBe(true));
  await restingBox(top);
  await press(page, home);
  await page.getByRole('tab', { name: 'home', selected: true }).first().waitFor();
});

test('a feed that fails to load says so and can be retried', async () => {
  const app = await startApp();
  await app.post('dot', 'Peas are up.');
  const page = await app.open();
  await see(page, 'Peas are up.');
  await app.setRules([{ operation: 'POST /v2/feed-items', status: 500 }]);
  await openTab(page, 'following');
  await see(page, 'Unstable connection');
  await app.setRules([]);
  await press(page, 'Retry');
  await seeNo(page, 'Unstable connection');
});

test('a refresh that arrives while the reader is scrolled down shows only back at the top', async () => {
  const app = await startApp();
  await fillFeed(app, 'Pea');
  const page = await app.open();
  // The reload below starts from the stored feed, so it must not come before the storing.
  await waitUntilHomeFeedStored(page, 'Pea 1.');

  await fillFeed(app, 'Bean');
  const release = await holdRequests(page, '/v2/feed-items');
  await page.reload();
  await see(page, 'Pea 1.');
  const quib = await scrollTo(page, 'Pea 9.');
  const box = await restingBox(quib);
  const refreshed = page.waitForEvent('requestfinished', request => request.url().includes('feed-items'));
  release();
  await refreshed;
  // Thirty newer quibs have arrived by now, yet the one being read must not move by a pixel.
  expect(await restingBox(quib)).toEqual(box);

  await scroll(page, -2000);
  await see(page, 'Bean 1.');
});
