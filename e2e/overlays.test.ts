/*
 * Checks that galleries, sheets, menus and alerts open and close properly under swipes, double
 * presses, the keyboard and the browser's history. Tests start an app, put a quib or a rule in
 * place, open a dialog on the page and then look for what remains. Most steps wait for the dialog
 * to leave the document before going on, because one that is still closing would be taken for the
 * next.
 */
import type { Page } from 'playwright-core';
import { startApp } from './startApp';
import { eventually, middleOf, press, restingBox, see, swipe, waitForFrames } from './steps';

/**
 * A feed may hold several quibs with such a button. The exact name leaves out longer labels that
 * contain the word, such as "Share to".
 */
const shareButton = (page: Page) => page.getByRole('button', { name: 'Share', exact: true }).first();
const seeNoDialog = (page: Page) => page.getByRole('dialog').waitFor({ state: 'detached' });

test('a gallery pages on a horizontal swipe and closes on a vertical one', async () => {
  const app = await startApp();
  const embeds = ['moss', 'soup'].map(name => `${app.url}/_media/${name}.jpg`);
  await app.post('dot', 'Before and after.', { embeds });
  const page = await app.open();
  await press(page, page.getByRole('button', { name: 'Image 1 of 2' }).first());
  const image = page.getByRole('dialog').getByRole('img').last();
  await restingBox(image);
  expect(await image.getAttribute('src')).toContain('moss');

  // The finger moves 260 pixels to the left at a constant height, which asks for the next picture.
  // The later swipe moves 280 pixels down at a constant x.
  await swipe(page, { x: 320, y: 420 }, { x: 60, y: 420 });
  await eventually(async () => expect(await image.getAttribute('src')).toContain('soup'));
  await restingBox(image);
  await swipe(page, { x: 195, y: 420 }, { x: 195, y: 700 });
  await seeNoDialog(page);
});

test('a sheet closes by its button, Escape, the back button and a swipe', async () => {
  const app = await startApp();
  await app.post('dot', 'Pass it on.');
  const page = await app.open();
  // These are functions, so that each is run on a sheet opened just for it in the loop below.
  const waysToClose = [
    () => press(page, 'Close'),
    () => page.keyboard.press('Escape'),
    () => page.goBack(),
    async () => {
      // The drag starts at the height of the sheet's title and ends near the bottom of the screen.
      const { y } = await restingBox(page.getByText('Share quib'));
      await swipe(page, { x: 195, y }, { x: 195, y: 840 });
    },
  ];
  for (const close of waysToClose) {
    await press(page, shareButton(page));
    const item = page.getByText('Copy link');
    // A trial click makes the usual checks, that the item is visible, still and not covered, but
    // presses nothing.
    await item.click({ trial: true });
    await restingBox(item);
    await close();
    await seeNoDialog(page);
  }
});

test('the second half of a double press reaches neither a sheet or alert nor what it had covered', async () => {
  const app = await startApp();
  await app.post('juniper', 'Pass it on.');
  const page = await app.open();
  // In the capture phase the document hears a click before the elements below it do. `detail` is
  // the number of presses in a row, so a mark on the root tells that a second half got through,
  // whatever it would have hit.
  await page.evaluate(() =>
    document.addEventListener(
      'click',
      ({ detail }) => detail > 1 && document.documentElement.setAttribute('data-pressed-twice', ''),
      { capture: true },
    ),
  );
  // The pointer isn't moved, so the press falls on the spot of the one before, with whatever lies
  // there now.
  const pressAgain = async () => {
    await page.mouse.down({ clickCount: 2 });
    await page.mouse.up({ clickCount: 2 });
    expect(await page.locator('[data-pressed-twice]').count()).toBe(0);
  };
  const pressTwice = async (name: string) => {
    // The position is taken first, as the button is gone once it has been pressed.
    const [x, y] = await middleOf(page, name);
    await page.mouse.click(x, y);
    await seeNoDialog(page);
    await pressAgain();
  };
  const openMenu = async () => {
    await press(page, page.getByRole('button', { name: 'More', exact: true }).first());
    await page.getByRole('dialog').waitFor();
    await pressAgain();
  };

  await openMenu();
  await pressTwice('Bookmark');
  await openMenu();
  await press(page, 'Delete');
  await page.getByRole('alertdialog').waitFor();
  await pressAgain();
  await pressTwice('Delete');
});

test('a screen that opens after a sheet stays, even if the browser drops the entry of the sheet later', async () => {
  const app = await startApp();
  // The boost ends 7,200,000 milliseconds from now, which is two hours, so its banner is showing
  // during the test.
  const context = { userBoost: { endsAt: Date.now() + 7_200_000 } };
  await app.setRules([{ operation: 'GET /v2/user-app-context', body: { result: { context } } }]);
  const page = await app.open();
  await page.evaluate(() => {
    // The native method throws when called without its `history` object, hence the `bind`.
    const back = history.back.bind(history);
    history.back = () =>
      void setTimeout(() => {
        back();
        Object.assign(window, { hasGoneBack: true });
      }, 1500);
  });
  await press(page, page.getByText('Quibs are being boosted!'));
  await press(page, 'Quib Now');
  const field = page.getByRole('textbox', { name: /happening/ });
  await field.waitFor();
  await page.waitForFunction('window.hasGoneBack');
  // Going back takes effect after the call has returned. These frames give the app time to react,
  // since a check right after the flag could pass too early.
  await waitForFrames(page, 10);
  expect(await field.isVisible()).toBe(true);
});

test('keyboard focus stays in an open sheet, and returns to the button that opened it', async () => {
  const app = await startApp();
  await app.post('dot', 'Pass it on.');
  const page = await app.open();
  const getFocused = () => page.evaluate(() => document.activeElement?.getAttribute('aria-label'));
  // The button is focused and pressed by key, so it is the element that must have the focus again
  // at the end.
  await shareButton(page).focus();
  await page.keyboard.press('Enter');
  await see(page, 'Copy link');

  const focused = new Set<string | null | undefined>();
  // Tab is pressed well past the first few controls, to see where focus goes on from there. "Share
  // to" lies in the sheet and "Open menu" on the page behind it.
  for (let step = 0; step < 24; step++) {
    await page.keyboard.press('Tab');
    focused.add(await getFocused());
  }
  expect(focused).toContain('Share to');
  expect(focused).not.toContain('Open menu');

  await page.keyboard.press('Escape');
  await seeNoDialog(page);
  await eventually(async () => expect(await getFocused()).toBe('Share'));
});
