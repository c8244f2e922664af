/*
 * Edits Juniper's profile and account settings as a user would, with the backend made to fail at
 * chosen moments. Most edits follow one path: open a row's editor, change the value, press Done,
 * and find the value in the row again. The failures check that typed text survives and that a
 * screen stays usable when a request behind it is refused. The last test works across several
 * tabs, where each new one continues from what the one before has done.
 */
import type { Page } from 'playwright-core';
import { startApp } from './startApp';
import { button, eventually, fill, holdRequests, press, see, seeNo } from './steps';

/**
 * A row's accessible name begins with its label and goes on with its current value, so only the
 * start is matched.
 */
const row = (page: Page, label: string) => page.getByRole('button', { name: new RegExp(`^${label}`) }).last();

const openEditor = async (page: Page, label: string) => {
  await press(page, row(page, label));
  await button(page, 'Done').waitFor();
};

const seeInRow = (page: Page, label: string, text: string | RegExp) =>
  row(page, label).filter({ hasText: text }).waitFor();

/**
 * Limited to the dialog, because the button that opened it has the same name.
 */
const confirm = (page: Page, name: string) => page.locator('dialog').getByRole('button', { name }).click();

test('a new name, bio and picture show on the profile; a failed save keeps the text', async () => {
  const app = await startApp();
  const page = await app.open('/juniper');
  await press(page, 'Edit Profile');

  await openEditor(page, 'Display name');
  await fill(page, 'Juniper Vale');
  await app.setRules([{ operation: 'PATCH /v2/me', status: 500 }]);
  await press(page, 'Done');
  await see(page, 'Error updating display name');
  expect(await page.getByRole('textbox').last().inputValue()).toBe('Juniper Vale');

  await app.setRules([]);
  // The failed save above is already in the count, so the double click is measured against it.
  const earlierSaves = (await app.requests('PATCH /v2/me')).length;
  // With the first save held back, the second click falls while it is still under way. It must not
  // start another.
  const release = await holdRequests(page, '/v2/me');
  await button(page, 'Done').dblclick();
  release();
  await seeInRow(page, 'Display name', 'Juniper Vale');
  expect(await app.requests('PATCH /v2/me')).toHaveLength(earlierSaves + 1);

  await openEditor(page, 'Bio');
  await fill(page, 'Night trains only.');
  await press(page, 'Done');
  await seeInRow(page, 'Bio', 'Night trains only.');

  await openEditor(page, 'Profile photo');
  const chooser = page.waitForEvent('filechooser');
  await press(page, 'Upload photo');
  await (await chooser).setFiles('backend/media/person-wyn.jpg');
  await button(page, 'Remove').waitFor();
  await press(page, 'Done');
  await row(page, 'Profile photo').locator('img[src*="rectcrop3"]').waitFor();

  await press(page, page.getByLabel(/back/i).filter({ visible: true }).last());
  await button(page, 'Edit Profile').waitFor();
  await see(page, 'Juniper Vale');
  await see(page, 'Night trains only.');
});

test('an ENS name is added and chosen, and the cool-down then refuses another change', async () => {
  const app = await startApp();
  const page = await app.open('/juniper');
  await press(page, 'Edit Profile');
  await press(page, row(page, 'Username'));
  await press(page, 'Add ENS name');
  // A name without its .eth ending is refused, and the same form then accepts the full one.
  await fill(page, 'sleeper');
  await press(page, 'Add');
  await see(page, 'Enter a valid ENS name');
  await fill(page, 'sleeper.eth');
  await press(page, 'Add');

  await press(page, '@sleeper.eth');
  // Cancelling must leave the username unchanged and selectable, so the warning is opened a second
  // time.
  await press(page, 'Cancel');
  await seeNo(page, "You can't change this again");
  await press(page, '@sleeper.eth');
  await see(page, "You can't change this again for 28 days.");
  // Reading the user fails while the change is confirmed, so the page has to show the new username
  // without that answer.
  await app.setRules([{ operation: 'GET /v2/user', status: 500 }]);
  await press(page, 'Confirm');
  await button(page, '@sleeper.eth, current username').waitFor();
  await app.setRules([]);
  await seeNo(page, '28 days');

  await press(page, '@juniper');
  await see(page, 'You recently changed your username.');
  // During the cool-down the change isn't merely refused at the end: there is no button to confirm
  // it.
  expect(await button(page, 'Confirm').count()).toBe(0);
});

test('a failed place search leaves the editor usable, and a saved place opens its people', async () => {
  const app = await startApp();
  const page = await app.open('/juniper');
  await press(page, 'Edit Profile');
  await openEditor(page, 'Location');
  // The search fails for "to". After the rule is cleared, typing on to "toro" has to search again
  // without the retry button.
  await app.setRules([{ operation: 'GET /v2/find-location', status: 500 }]);
  await fill(page, 'to');
  await page.getByRole('button', { name: /retry|try again/i }).waitFor();
  await app.setRules([]);
  await fill(page, 'toro');
  await press(page, 'Toronto, Canada');
  await press(page, 'Done');
  // Saving a place leads on to that place's own page, where Juniper is now listed.
  await page.getByRole('heading', { name: 'Toronto, Canada' }).waitFor();
  await see(page, '@juniper');

  await press(page, page.getByLabel(/back/i).filter({ visible: true }).last());
  await press(page, 'Edit Profile');
  await seeInRow(page, 'Location', 'Toronto, Canada');
  await openEditor(page, 'Location');
  // An empty field removes the location, and the row then shows a dash.
  await fill(page, '');
  await press(page, 'Done');
  await seeInRow(page, 'Location', '–');
});

test('an X account and an address are added on outside pages that lead back, and removed again', async () => {
  const app = await startApp();
  const first = await app.open('/~/settings/connected-accounts');
  // Presses Connect, approves on the page that opens, and returns that tab, which then shows the
  // app again. The wait for the new tab begins before the press so that it can't be missed.
  const approveOutside = async (from: Page, approval: string) => {
    const opened = from.context().waitForEvent('page');
    await press(from, 'Connect');
    const tab = await opened;
    await button(tab, approval).click();
    return tab;
  };

  const second = await approveOutside(first, 'Authorize');
  await see(second, 'juniper_x');
  // As when the user goes back to the first tab.
  await first.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  // The first tab didn't make the connection itself, so it has to fetch it on becoming visible.
  await see(first, 'juniper_x');
  await press(second, 'Disconnect');
  await confirm(second, 'Disconnect');
  await see(second, '(formerly Twitter)');

  // Counts addresses by their Remove buttons. The exact name leaves out longer labels that contain
  // the word.
  const addresses = (page: Page) => page.getByRole('button', { name: 'Remove', exact: true }).count();
  // The onboarding state can't be read while this page loads, and the connected address must
  // appear all the same.
  await app.setRules([{ operation: 'GET /v2/onboarding-state', status: 500 }]);
  await second.goto(`${app.url}/wallet-connected`);
  await see(second, '7Np41o...KCT4K3');
  await app.setRules([]);
  // The test compares with this number and so doesn't depend on how many addresses Juniper starts
  // with: one more after signing, the same again after removal.
  const before = await addresses(second);
  await press(second, 'Verify another address');
  const third = await approveOutside(second, 'Sign');
  await eventually(async () => expect(await addresses(third)).toBe(before + 1));
  await press(third, 'Remove');
  await confirm(third, 'Remove');
  await eventually(async () => expect(await addresses(third)).toBe(before));
});
