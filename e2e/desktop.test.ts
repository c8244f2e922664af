/*
 * Checks how the app answers a mouse and a keyboard in a wide window without touch: what the wheel
 * scrolls, what Escape closes and how a hovered button looks. Each test starts its own app and
 * opens a page with the shared desktop options, and the last one adds a mobile page to compare a
 * tap. Scrolling is judged by distance: a resting position is taken first, and later positions are
 * polled until they differ by the expected pixels.
 */
import type { Locator } from 'playwright-core';
import { startApp } from './startApp';
import { button, eventually, press, restingBox, see, seeNo, waitForFrames } from './steps';

const desktop = { viewport: { width: 1280, height: 800 }, hasTouch: false };

const backgroundOf = (locator: Locator) =>
  locator.evaluate(element => getComputedStyle(element).backgroundImage);
/**
 * An element without a box gives undefined, so a comparison fails as an ordinary mismatch instead
 * of throwing on null.
 */
const topOf = async (locator: Locator) => (await locator.boundingBox())?.y;

test('the wheel beside the column scrolls what is in front', async () => {
  const app = await startApp();
  const page = await app.open('/', desktop);
  const quib = page.getByText('gm', { exact: true }).first();
  const bookmarks = page.getByText('Bookmarks', { exact: true });
  const start = (await restingBox(quib)).y;

  await press(page, 'Open menu');
  const menuStart = (await restingBox(bookmarks)).y;
  await page.mouse.move(100, 300);
  await page.mouse.wheel(0, 100);
  await eventually(async () => expect(await topOf(bookmarks)).toBe(menuStart - 100));
  await page.keyboard.press('Escape');
  await restingBox(button(page, 'New quib'));
  // The feed must still be where it began, which shows that the wheel moved the open menu and not
  // the list behind it.
  expect(await topOf(quib)).toBe(start);

  // Neither a sideways wheel nor one with Control held may move the feed. If the latter did, the
  // final offset would be 160 and not 60.
  await page.mouse.wheel(100, 0);
  await page.keyboard.down('Control');
  await page.mouse.wheel(0, 100);
  await page.keyboard.up('Control');
  // A slow trackpad sends parts of a pixel.
  await page.mouse.wheel(0, 59.5);
  // The two parts must add up, 59.5 + 0.5 = 60. Rounding each down would stop at 59.
  await page.mouse.wheel(0, 0.5);
  await eventually(async () => expect(await topOf(quib)).toBe(start - 60));
});

test('Escape closes a list of mentions, asks before text is lost, and closes an empty composer', async () => {
  const app = await startApp();
  const page = await app.open('/', desktop);
  await press(page, 'New quib');
  const field = page.getByRole('textbox', { name: /happening/ });
  // keyboard.type sends its keys to whatever has focus, so the field must have it before typing
  // starts.
  await field.and(page.locator(':focus')).waitFor();
  await page.keyboard.type('Ask @pil');
  const suggestion = page.getByRole('button', { name: /@pilar$/ });
  await suggestion.waitFor();
  await page.keyboard.press('Escape');
  await suggestion.waitFor({ state: 'detached' });
  // The first Escape may close only the list. The draft question belongs to the second.
  await seeNo(page, 'Save draft');

  await page.keyboard.press('Escape');
  await restingBox(page.getByText('Save draft'));
  const sheet = page.locator('[role=dialog]:focus');
  // A computed content of none means that the focused sheet draws no ::after box.
  expect(await sheet.evaluate(element => getComputedStyle(element, '::after').content)).toBe('none');
  await page.keyboard.press('Escape');
  await seeNo(page, 'Save draft');
  // Escape on the question cancels it: the composer stays open, takes focus again and keeps its
  // text.
  await field.and(page.locator(':focus')).waitFor();
  expect(await field.inputValue()).toBe('Ask @pil');

  await field.fill('');
  await page.keyboard.press('Escape');
  await field.waitFor({ state: 'detached' });
});

test('Escape closes a list of mentions in a conversation, and keeps the text', async () => {
  const app = await startApp();
  const page = await app.open('/', desktop);
  await press(page, page.getByRole('tab', { name: /^Direct ?Quibs/i }));
  await press(page, page.getByText('Slow trains'));
  const field = page.getByRole('textbox', { name: 'Write a message' });
  await field.click();
  await page.keyboard.type('Ask @to');
  await see(page, '@tove');
  await page.keyboard.press('Escape');
  await seeNo(page, '@tove');
  expect(await field.inputValue()).toBe('Ask @to');
});

test('a button answers the mouse, and keeps nothing of a tap', async () => {
  const app = await startApp();
  const page = await app.open('/juniper', { ...desktop, permissions: ['clipboard-read'] });
  const share = button(page, 'Share profile');
  await share.hover();
  expect(await backgroundOf(share)).toContain('gradient');
  await press(page, share);
  await see(page, 'Link copied to clipboard');
  expect(await page.evaluate(() => navigator.clipboard.readText())).toMatch(/\/juniper$/);

  const phone = await app.open('/juniper', { isMobile: true });
  const tapped = button(phone, 'Share profile');
  await tapped.tap();
  await see(phone, 'Link copied to clipboard');
  // Gives a style left over from the tap a few frames to appear before the background is read.
  await waitForFrames(phone, 5);
  expect(await backgroundOf(tapped)).toBe('none');
});
