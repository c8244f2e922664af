import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import { press, seeHome, signIn } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app.close());

const bookmarks = (page: Page) => page.getByRole('heading', { name: 'Bookmarks' });
const seeFeed = (page: Page) => page.getByRole('tab', { name: 'following' }).waitFor();

test('a link waits for the sign-in, through a reload too, and is followed once', async () => {
  const page = await app.visit('/~/bookmarks');
  await page.getByRole('button', { name: 'Sign in' }).waitFor();
  await page.reload();
  await signIn(page);
  await bookmarks(page).waitFor();

  await page.goBack();
  await seeFeed(page);
  await page.reload();
  await seeHome(page);
  await seeFeed(page);
  expect(await bookmarks(page).count()).toBe(0);
});

test('the drawer closes and opens screens, and each way back leads to the feed', async () => {
  const page = await app.visit();
  await signIn(page);
  const profile = page.getByRole('button', { name: 'Your profile' });

  await press(page, 'Open menu');
  await profile.waitFor();
  await page.goBack();
  await profile.waitFor({ state: 'hidden' });

  const waysBack = [
    () => page.goBack(),
    () => press(page, 'Back'),
    () => page.getByRole('tab', { name: 'Home', exact: true }).click(),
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
