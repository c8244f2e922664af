/*
 * Checks that the screens and the browser's history stay in step through deep links, reloads, the
 * drawer and the sliding transitions. Each test starts its own app and moves with presses or with
 * the browser's Back and Forward. It then looks both at what is shown and, where that isn't
 * enough, at the position in the history or at the place of a heading on the screen.
 */
import type { Page } from 'playwright-core';
import { startApp } from './startApp';
import { eventually, press, restingBox, seeHome, signIn, slowDown } from './steps';

const bookmarks = (page: Page) => page.getByRole('heading', { name: 'Bookmarks' });
const seeFeed = (page: Page) => page.getByRole('tab', { name: 'following' }).waitFor();

test('a deep link survives a reload, and is followed once after sign-in', async () => {
  const app = await startApp();
  const page = await app.open('/~/bookmarks', { as: null });
  await page.getByRole('button', { name: 'Sign in' }).waitFor();
  await page.reload();
  await signIn(page);
  await bookmarks(page).waitFor();

  // Going back and reloading shows that the link was used up: a remembered one would open the
  // bookmarks again.
  await page.goBack();
  await seeFeed(page);
  await page.reload();
  await seeHome(page);
  await seeFeed(page);
  expect(await bookmarks(page).count()).toBe(0);
});

test('after a reload, one press of Back leaves the app', async () => {
  const app = await startApp();
  const page = await app.open();
  // The index gives the position in the browser's history, which the visible screen alone doesn't
  // reveal.
  const currentEntry = () => page.evaluate('navigation.currentEntry.index');
  const first = await currentEntry();
  await press(page, 'Open menu');
  await press(page, 'Settings');
  await press(page, 'Muted Words');
  await page.reload();
  await seeFeed(page);
  // Three presses led deeper before the reload. Being on the first entry again means that nothing
  // of the app is left behind it for Back to step through.
  await eventually(async () => expect(await currentEntry()).toBe(first));

  await press(page, 'Open menu');
  await press(page, 'Bookmarks');
  await bookmarks(page).waitFor();
  await page.goBack();
  await bookmarks(page).waitFor({ state: 'hidden' });
  await seeFeed(page);
  expect(await currentEntry()).toBe(first);
});

test('the drawer closes on back, and every way back from its screens leads to the feed', async () => {
  const app = await startApp();
  const page = await app.open();
  const profile = page.getByRole('button', { name: 'Juniper @juniper' });

  for (const name of ['Home', 'Notifications']) {
    const tab = page.getByRole('tab', { name: new RegExp(`^${name}`) });
    await press(page, tab);
    // Other tabs can keep a menu button of their own in the page, so only the visible one is
    // pressed.
    await press(page, page.getByRole('button', { name: 'Open menu' }).filter({ visible: true }));
    await profile.waitFor();
    await page.goBack();
    await profile.waitFor({ state: 'hidden' });
    // The same tab must still be selected: Back closes the drawer and does nothing else.
    await tab.and(page.locator('[aria-selected=true]')).waitFor();
  }
  await press(page, page.getByRole('tab', { name: 'Home', exact: true }));

  const waysBack = [
    () => page.goBack(),
    () => press(page, 'Back'),
    () => press(page, page.getByRole('tab', { name: 'Home', exact: true })),
  ];
  for (const goBack of waysBack) {
    await press(page, 'Open menu');
    await press(page, 'Bookmarks');
    await bookmarks(page).waitFor();
    await goBack();
    await bookmarks(page).waitFor({ state: 'hidden' });
    await seeFeed(page);
  }
});

test.each([
  { reducedMotion: 'no-preference', moves: true },
  { reducedMotion: 'reduce', moves: false },
] as const)('screens slide unless motion is reduced: $reducedMotion', async ({ reducedMotion, moves }) => {
  const app = await startApp();
  const page = await app.open('/', { reducedMotion });
  // A screen that is sliding away is inert, so this locator finds it only during the transition.
  const leaving = page.locator('[inert]');
  await press(page, 'Open menu');
  await press(page, 'Bookmarks');
  const { x } = await restingBox(bookmarks(page));
  const seeBookmarks = async (isMoving: boolean) => {
    await bookmarks(page).waitFor();
    // Any difference from the resting position counts as moving, so the direction of the slide
    // doesn't matter.
    expect((await bookmarks(page).boundingBox())?.x !== x).toBe(isMoving);
  };

  // Slowed down, a slide lasts long enough to be examined and to be reversed halfway by the steps
  // below.
  const goOn = await slowDown(page);
  await page.goBack();
  await seeFeed(page);
  expect(await leaving.count()).toBe(moves ? 1 : 0);
  await page.goForward();
  await seeBookmarks(moves);
  await page.goBack();
  await seeFeed(page);
  await page.goForward();
  await seeBookmarks(moves);

  await goOn();
  await leaving.first().waitFor({ state: 'detached' });
  await eventually(() => seeBookmarks(false));
  // Role locators skip hidden elements by default, and this wait would then pass without looking
  // at the covered feed.
  await page.getByRole('tab', { name: 'following', includeHidden: true }).waitFor({ state: 'hidden' });
});
