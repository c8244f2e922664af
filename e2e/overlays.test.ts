import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import { press, see, signIn } from './steps';

let app: Awaited<ReturnType<typeof openApp>>;
let page: Page;
beforeAll(async () => {
  app = await openApp();
  page = await app.visit();
  await signIn(page);
});
afterAll(() => app.close());

const seeNoDialog = () => page.getByRole('dialog').waitFor({ state: 'detached' });

const swipe = async (from: { x: number; y: number }, to: { x: number; y: number }) => {
  const browser = await page.context().newCDPSession(page);
  const touch = (type: string, touchPoints: { x: number; y: number }[]) =>
    browser.send('Input.dispatchTouchEvent', { type: type as 'touchMove', touchPoints });
  await touch('touchStart', [from]);
  for (let step = 1; step <= 8; step++) {
    const reached = step / 8;
    await touch('touchMove', [
      { x: from.x + (to.x - from.x) * reached, y: from.y + (to.y - from.y) * reached },
    ]);
    await page.waitForTimeout(16);
  }
  await touch('touchEnd', []);
  await page.waitForTimeout(700);
};

test('a finger turns the pages of a gallery and pulls it away', async () => {
  await press(page, 'Image 1 of 4');
  const getShown = () => page.getByRole('dialog').getByRole('img').last().getAttribute('src');
  const first = await getShown();
  await swipe({ x: 320, y: 420 }, { x: 60, y: 420 });
  expect(await getShown()).not.toBe(first);
  await swipe({ x: 195, y: 420 }, { x: 195, y: 700 });
  await seeNoDialog();
});

test.each([
  ['its cross', () => press(page, 'Close')],
  ['Escape', () => page.keyboard.press('Escape')],
  ['the back button', () => page.goBack()],
  ['a swipe', () => swipe({ x: 195, y: 720 }, { x: 195, y: 840 })],
])('a sheet closes by %s', async (_way, close) => {
  await page.waitForTimeout(550);
  await page.getByRole('button', { name: 'Share', exact: true }).first().click();
  await see(page, 'Copy link');
  // Until it has risen.
  await page.waitForTimeout(350);
  await close();
  await seeNoDialog();
});

test('a keyboard stays in an open sheet, and returns to what opened it', async () => {
  const getFocused = () => page.evaluate(() => document.activeElement?.getAttribute('aria-label'));
  const share = page.getByRole('button', { name: 'Share', exact: true }).first();
  await share.focus();
  await page.keyboard.press('Enter');
  await see(page, 'Copy link');

  const focused = new Set<string | null | undefined>();
  for (let step = 0; step < 12; step++) {
    await page.keyboard.press('Tab');
    focused.add(await getFocused());
  }
  expect(focused).toContain('Share to');
  expect(focused).not.toContain('Open menu');

  await page.keyboard.press('Escape');
  await seeNoDialog();
  expect(await getFocused()).toBe('Share');
});
