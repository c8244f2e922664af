import type { Page } from 'playwright-core';
import { eventually } from '@/testing/eventually';
import { phraseOf } from '../backend/signIn/seededKeys';
import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import { fill, loseNextResponse, press, see, seeNo } from './steps';
import { waitUntilStored } from './storage';

const toggle = (page: Page, name: string) => page.getByRole('switch', { name, exact: true });
const isChosen = (page: Page, name: string) => page.getByRole('radio', { name, checked: true }).waitFor();
const openSettings = async (page: Page, row: string) => {
  await press(page, 'Open menu');
  await press(page, 'Settings');
  await press(page, row);
};

test('a refused choice goes back and says so; a saved one takes effect after a reload', async () => {
  const app = await startApp();
  const page = await app.open();
  await openSettings(page, 'Feeds');
  await app.setRules([{ operation: 'PATCH /v2/user-preferences', status: 400, times: 1 }]);
  await press(page, page.getByRole('radio', { name: 'Following' }));
  await see(page, 'Failed, please try again');
  await isChosen(page, 'Home');
  await press(page, page.getByRole('radio', { name: 'Following' }));
  const saved = async () => (await app.call('juniper', 'getUserPreferences')).result.preferences;
  await eventually(async () => expect((await saved()).defaultFeed).toBe('following'));
  await press(page, 'Back');
  await press(page, 'Back');
  await waitUntilStored(page, String.raw`\"viewerContext\":{\"defaultFeed\":\"following\"`);
  await page.goto(app.url);
  await page.getByRole('tab', { name: /^following/, selected: true }).waitFor();

  await page.goto(`${app.url}/~/settings/data-usage`);
  await press(page, page.getByRole('radio', { name: 'Always On' }));
  await waitUntilStored(page, 'always_on');
  await page.goto(`${app.url}/~/settings/data-usage`);
  await isChosen(page, 'Always On');

  await page.goto(`${app.url}/~/settings/notifications`);
  // Anywhere on the row.
  await press(page, page.getByText('Bookmarks', { exact: true }).filter({ visible: true }).last());
  await eventually(async () => expect((await saved()).emailBookmarkedQuibs).toBe(true));
  await page.goto(`${app.url}/~/settings/notifications`);
  await eventually(async () => expect(await toggle(page, 'Bookmarks').isChecked()).toBe(true));
  expect(await accessibilityViolations(page)).toEqual([]);
  await press(page, page.getByRole('button', { name: /^Email / }));
  await see(page, 'Used for notifications');
  await fill(page, 'new@mail.example');
  await press(page, 'Done');
  await see(page, 'Email updated successfully');
  expect(app.log.join()).toContain('To new@mail.example');
});

test('a muted word can be retried, leaves the feed, keeps its switches and is removed whatever its case', async () => {
  const app = await startApp();
  const quib = await app.post('pilar', 'All about parsnips');
  const feed = async () =>
    (await app.call('juniper', 'getFeedItems', { feedKey: 'home', feedType: 'default' })).result.items.map(
      ({ id }) => id,
    );
  const page = await app.open('/~/settings/muted-words');
  await press(page, 'Add');
  await fill(page, ' Parsnips ');
  await press(page, toggle(page, 'Channels'));
  await app.setRules([
    { operation: 'POST /v2/mute-keyword', status: 400, times: 1 },
    { operation: 'POST /v2/unmute-keyword', status: 400, times: 1 },
    { operation: 'GET /v2/muted-keyword', status: 400 },
  ]);
  await press(page, 'Mute');
  await see(page, 'Error: unable to mute Parsnips');
  await press(page, 'Mute');
  await see(page, 'Parsnips muted');
  expect(await feed()).not.toContain(quib.hash);

  await page.goto(`${app.url}/~/settings/muted-words`);
  await press(page, 'Parsnips');
  expect(await toggle(page, 'Channels').isChecked()).toBe(true);
  await press(page, 'Save');
  await seeNo(page, 'Apply mute to');
  await press(page, 'Unmute Parsnips');
  await see(page, 'Failed, please try again');
  await press(page, 'Unmute Parsnips');
  await see(page, 'Unmuted Parsnips');
  await see(page, 'No keywords or phrases muted.');
  expect(await feed()).toContain(quib.hash);
});

test('advanced protection shows as on only once it is, and the phrase is hidden on leaving', async () => {
  const app = await startApp({ registrationTakes: 1_000 });
  const page = await app.open('/~/settings/advanced');
  const protection = toggle(page, 'Advanced Protection');
  await app.setRules([{ operation: 'PUT /v2/setup-advanced-protection', status: 400, times: 1 }]);
  for (const isSaved of [false, true]) {
    await press(page, protection);
    await press(page, 'Confirm');
    await seeNo(page, 'You can disable this at any time.');
    await eventually(async () =>
      expect([await protection.isEnabled(), await protection.isChecked()]).toEqual([true, isSaved]),
    );
  }
  expect((await app.call('juniper', 'getUserAppContext')).result.context.emailLoginDisabled).toBe(true);
  await press(page, 'Delete account');
  await see(page, 'Account deletion request made');

  await press(page, 'Reveal recovery phrase');
  await see(page, phraseOf('juniper'));
  await press(page, 'Change recovery address');
  await page.getByText(phraseOf('juniper')).waitFor({ state: 'detached' });
  for (const [to, outcome] of [
    ['dead'.repeat(10), 'Recovery address change failed'],
    ['12'.repeat(20), 'Recovery address was changed!'],
  ] as const) {
    await fill(page, `0x${to}`);
    await press(page, 'Done');
    await press(page, 'Change');
    await see(page, outcome);
    // The next change is found in the account's record instead.
    await loseNextResponse(page, '/v2/recovery-address');
  }
});
